export * from '@core/local/file-address';
