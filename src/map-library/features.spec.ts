/*
 * Checks which of the options stored at a feature's geometry reach the Leaflet layer that is built
 * from it, for an area and for a point.
 */
import type { Layer, Marker, Polyline } from 'leaflet';
import { ExGeoJSON, type SheetFeature } from './features';
import './index';

describe('features of a drawing', () => {
  const corners = [
    [
      [0, 0],
      [9, 0],
      [9, -9],
      [0, 0],
    ],
  ];
  const feature = (geometry: object) => ({ type: 'Feature', properties: null, geometry }) as SheetFeature;

  it('takes the drawing options from the server and nothing else', () => {
    const onEachFeature = vi.fn();
    // Loose types are converted on the way: '3' becomes 3 and 0 becomes false.
    const options = { weight: '3', dashArray: '5,5', fill: 0, interactive: false, pane: 'popupPane', onEachFeature };
    const area = ExGeoJSON.geometryToLayer(feature({ type: 'Polygon', coordinates: corners, options })) as Polyline;
    // The last two values are Leaflet's defaults, which shows that the feature's own were not
    // copied.
    expect(area.options).toMatchObject({ weight: 3, dashArray: '5,5', fill: false, interactive: true, pane: 'overlayPane' });
    expect(onEachFeature).not.toHaveBeenCalled();
  });

  it('shows points by pictures only, whatever markup stands beside them', () => {
    const icon = { iconUrl: 'gate.png', iconSize: [30, 30], html: '<img src=x onerror=alert(1)>' };
    const point = ExGeoJSON.geometryToLayer(feature({ type: 'Point', coordinates: [20, -10], options: { icon } })) as Layer as Marker;
    const element = (point.options.icon as import('leaflet').Icon).createIcon();
    // Only address, size and anchor are taken over from a plain icon object, so its html never
    // reaches the element.
    expect([element.tagName, element.getAttribute('src'), element.innerHTML]).toEqual(['IMG', 'gate.png', '']);
    // GeoJSON puts the longitude first: [20, -10] becomes latitude -10, longitude 20.
    expect([point.getLatLng().lat, point.getLatLng().lng]).toEqual([-10, 20]);
  });
});
