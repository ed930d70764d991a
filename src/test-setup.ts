/*
 * Provides an in-memory IndexedDB globally, then registers the shared icons.
 */
import 'fake-indexeddb/auto';
import { registerIcons } from '@shared/icons/icons';

registerIcons();
