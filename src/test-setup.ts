import 'fake-indexeddb/auto';
import { registerIcons } from './app/shared/icons';

registerIcons();
