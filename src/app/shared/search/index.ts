export { GroupFilterPipe } from './group-filter.pipe';
export { PinyinFilterPipe } from './pinyin-filter.pipe';
export { PinyinService } from './pinyin.service';
export { SearchBarComponent } from './search-bar.component';
