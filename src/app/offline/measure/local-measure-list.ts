import { OfflineList, OfflineListRecord } from '../offline-list';

/** The measurement packages of one kind of work. */
export abstract class LocalMeasureList<T extends OfflineListRecord = OfflineListRecord> extends OfflineList<T> {}
