import './index';
import styles from './style.css';

const element = document.createElement('style');
element.textContent = styles;
// Before the application's own styles, so that those win.
document.head.prepend(element);
