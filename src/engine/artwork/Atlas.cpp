#include "engine/artwork/Atlas.h"

#include <utility>

#include "engine/render/Picture.h"

namespace Engine {

namespace {

/// Clear pixels between pictures, so that none shines into its neighbour when it is scaled.
constexpr int Gutter = 1;
/// The white square of a page, with its gutter.
constexpr int WhiteSide = 2, WhiteRoom = WhiteSide + Gutter;
/// Each further page splits batches, so they are not left to gather.
constexpr std::size_t PixelsWorthTidying = 3 * Atlas::PageSide * Atlas::PageSide;

std::uint32_t NewEdition() {
    static std::uint32_t last = 0;
    return ++last;
}

}  // namespace

AtlasPage::AtlasPage(int width_, int height_) : Texture(width_, height_) {
    name = "Atlas";
    wrap = Wrap::Clamp;
    pixels.assign(std::size_t(width) * std::size_t(height), {0, 0, 0, 0});
    for (int y = 0; y < WhiteSide; ++y) std::fill_n(pixels.begin() + y * width, WhiteSide, Pixel{255, 255, 255, 255});
}

Atlas::Atlas() : _mostPixels(PixelsWorthTidying), _edition(NewEdition()) {}

AtlasPlace Atlas::Add(const Texture& picture) {
    if (picture.pixels.empty()) return {};
    Shelf& shelf = ShelfFor(picture.width + Gutter, picture.height + Gutter);
    const std::shared_ptr<AtlasPage>& page = _pages[shelf.page];
    const Vector2 corner{float(shelf.used), float(shelf.bottom)}, size{float(picture.width), float(picture.height)};
    Paste(picture, *page, shelf.used, shelf.bottom);
    page->revision.Advance();
    shelf.used += picture.width + Gutter;
    const Vector2 pixel{1 / float(page->width), 1 / float(page->height)};
    return {page, {corner * pixel, size * pixel}, size};
}

Atlas::Shelf& Atlas::ShelfFor(int width, int height) {
    // Heights go in steps, so that pictures of nearly the same height share a shelf.
    const int step = height <= 64 ? 4 : 16, rounded = (height + step - 1) / step * step;
    const auto hasRoom = [&](const Shelf& shelf) {
        return shelf.height >= rounded && shelf.used + width <= _pages[shelf.page]->width;
    };
    const auto isOwn = [&](const Shelf& shelf) { return shelf.height == rounded && hasRoom(shelf); };
    if (const auto own = std::ranges::find_if(_shelves, isOwn); own != _shelves.end()) return *own;

    const auto isFree = [&](const Shelf& shelf) { return shelf.used == Gutter && hasRoom(shelf); };
    const auto free = std::ranges::find_if(_shelves, isFree);
    Shelf& rest = free != _shelves.end() ? *free : AddPage(width + Gutter, rounded + WhiteRoom);
    const Shelf shelf{rest.page, rest.bottom, rounded, Gutter};
    rest.bottom += rounded;
    rest.height -= rounded;
    return _shelves.emplace_back(shelf);
}

Atlas::Shelf& Atlas::AddPage(int width, int height) {
    if (width <= PageSide && height <= PageSide) width = height = PageSide;
    _pages.push_back(std::make_shared<AtlasPage>(width, height));
    _pixels += _pages.back()->pixels.size();
    return _shelves.emplace_back(Shelf{_pages.size() - 1, WhiteRoom, height - WhiteRoom, Gutter});
}

const std::shared_ptr<AtlasPage>& Atlas::FirstPage() {
    if (_pages.empty()) AddPage(PageSide, PageSide);
    return _pages.front();
}

void Atlas::Tidy() {
    // What one frame needs is no rubbish, however much it is.
    if (std::exchange(_isRefilling, false)) _mostPixels = std::max(PixelsWorthTidying, 2 * _pixels);
    if (_pixels <= _mostPixels) return;
    _pages.clear();
    _shelves.clear();
    _pixels = 0;
    _isRefilling = true;
    _edition = NewEdition();
}

}  // namespace Engine
