import { CoreService } from '@core/core.service';
import { Environment } from '@core/environment';

/** The customer's own grid, in which the map service behind the adapter draws. */
export const LOCAL_GRID =
  'PROJCS["Prj_tevoxa",GEOGCS["Geo_tevoxa",DATUM["<custom>",SPHEROID["<custom>",1.0,0.0]],PRIMEM["<custom>",0.0],UNIT["<custom>",1.0]],' +
  'PROJECTION["Aitoff"],PARAMETER["False_Easting",0.0],PARAMETER["False_Northing",0.0],PARAMETER["Central_Meridian",0.0],UNIT["Meter",1.0]]';

/** Address of the customer's map service. It holds the access token of the deployment, so it must not be logged. */
export function gridService(): string {
  return `${Environment.vpn}/ServiceAdapter/Map/KesmorMap_MapService/${CoreService.config.get('map:token', '')}`;
}
