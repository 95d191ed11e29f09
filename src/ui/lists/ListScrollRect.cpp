#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ListScrollRect);

ListScrollRect::ListScrollRect() {
    _padding.Resize(4);
}
bool ListScrollRect::Initialize() {
    return std::exchange(_initialized, true);
}
void ListScrollRect::RebuildContent() {}
void ListScrollRect::RebuildContent(IContentFiller* filler) {
    _contentFiller = filler;
}
void ListScrollRect::RebuildContent(ScrollDirection direction) {
    _scrollDir = direction;
}
void ListScrollRect::RebuildContent(float, float, float, float, float) {}
void ListScrollRect::RebuildContent(ScrollDirection, float, float, float, float, float) {}
void ListScrollRect::RebuildContent(IContentFiller*, ScrollDirection, float, float, float, float, float) {}
void ListScrollRect::RefreshContent() {}
void ListScrollRect::RefreshContent(int, float) {}
void ListScrollRect::RefreshContent(float, float, float, float, float) {}
void ListScrollRect::GoToListItem(int) {}
void ListScrollRect::ScrollToListItem(int, ListAnchor, float, float) {}
float ListScrollRect::GetItemPosition(int, float&) const {
    return 0;
}
