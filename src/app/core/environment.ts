/** What the build and the deployment say of this installation; filled once at start-up. */
export const Environment = {
  production: true,
  /** Base address of the map-service adapter, reached through the VPN. */
  vpn: '',
};
