#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/render/Texture.h"

namespace Engine {

/// A texture of the atlas. Its colours are premultiplied, and it is white at its origin, so that plain areas are drawn
/// together with whatever else is on it.
class AtlasPage final : public Texture {
public:
    AtlasPage(int width_, int height_);
};

struct AtlasPlace {
    std::shared_ptr<const AtlasPage> page;
    Rect uv;
    Vector2 size;  ///< in pixels
};

/// Holds glyphs, skins and icons side by side, so that a window is drawn in one go: `runtime.Service<Atlas>()`.
///
/// A full page is followed by a new one. Nothing is taken out singly: when much has gathered, Tidy drops all of it and
/// begins a new edition, and what is still seen is painted again.
class Atlas {
public:
    static constexpr int PageSide = 1024;

    Atlas();

    /// Copies a premultiplied picture. One without pixels gets no page.
    AtlasPlace Add(const Texture& picture);
    /// Any page, for those who need only its white.
    const std::shared_ptr<AtlasPage>& FirstPage();
    int PageCount() const { return int(_pages.size()); }

    /// Places of other editions, also of other atlases, are out of date.
    std::uint32_t Edition() const { return _edition; }
    /// Once a frame, when all is drawn.
    void Tidy();

private:
    struct Shelf {
        std::size_t page;
        int bottom, height, used;
    };

    Shelf& ShelfFor(int width, int height);
    Shelf& AddPage(int width, int height);

    std::vector<std::shared_ptr<AtlasPage>> _pages;
    std::vector<Shelf> _shelves;  ///< for each page there is also an empty one with the height that is left
    std::size_t _pixels = 0, _mostPixels;
    bool _isRefilling = false;
    std::uint32_t _edition;
};

/// What somebody has put into the atlas, by key. It is forgotten with each new edition.
template <class Key, class Entry>
class AtlasEntries {
public:
    template <class Make>
    const Entry& Find(const Atlas& atlas, const Key& key, const Make& make) {
        if (_edition != atlas.Edition()) _entries.clear();
        _edition = atlas.Edition();
        const auto found = _entries.find(key);
        return found != _entries.end() ? found->second : _entries.emplace(key, make()).first->second;
    }

private:
    std::map<Key, Entry> _entries;
    std::uint32_t _edition = 0;
};

}  // namespace Engine
