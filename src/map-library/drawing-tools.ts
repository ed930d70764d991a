import * as L from 'leaflet';
import 'leaflet-draw';

const { Draw, drawLocal } = (window as unknown as { L: typeof L }).L;

// A tap reaches the tools as a touch and again as a click; taken twice, it would end each line at its second point.
Object.assign(Draw.Polyline.prototype, { _onTouch: L.Util.falseFn });
// Positions on a drawing are no degrees, so the length in metres would be nonsense.
L.Util.setOptions(Draw.Polyline.prototype, { showLength: false });

const line = drawLocal.draw.handlers.polyline;
line.error = '线条不能相交';
line.tooltip = { start: '点击开始画线', cont: '点击继续画线', end: '点击最后一点完成' };
drawLocal.draw.handlers.polygon.tooltip = { start: '点击开始画区域', cont: '点击继续画区域', end: '点击第一点完成' };
