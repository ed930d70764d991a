import { start } from '@shell/start/start';

// Nothing is exported from here: the build would then leave what a start needs in many small scripts.
start().catch((error) => console.error(error));
