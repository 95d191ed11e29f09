/*
 * Sets up a scrolling list in a small UI world and reports what is in sight as one string, so that
 * a test can compare a whole screen at once. The filler hands the list a view for each item asked
 * for, named after the item. Show replaces the sizes and rebuilds, ScrollTo moves the content, and
 * Seen turns the active views back into names and places. These three depend on the filler's axis
 * and sizes, which a test may change directly.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/lists/ListScrollRect.h"

/// Items with sizes, 100 unless said otherwise. Each view is named after the item that it shows.
class TestFiller : public Engine::Component, public IContentFiller {
public:
    std::vector<float> sizes;
    std::function<int(int index)> typeOf = [](int) { return 0; };
    std::function<void(int index)> onItem = [](int) {};
    int missing = -1;  ///< an item without a view
    Engine::Axis axis = Engine::Axis::Vertical;
    int made = 0;

    int GetItemCount() override { return int(sizes.size()); }
    int GetItemType(int index) override { return typeOf(index); }
    // A null obj asks for a new view, and otherwise the given one is renamed and resized for its
    // new item. onItem runs before the check for the missing item, so it hears of that one too.
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override {
        onItem(index);
        if (index == missing) return nullptr;
        if (!obj) {
            obj = &Engine::SceneObject::Create("view");
            obj->UseTransform<Engine::RectTransform>();
            obj->tag = std::to_string(itemType);
            ++made;
        }
        // The tag is written once, at creation, so a view made for type 0 and handed back for type
        // 1 fails here.
        EXPECT_EQ(obj->tag, std::to_string(itemType)) << "a view of another type";
        obj->SetName(std::to_string(index));
        obj->GetTransform().AsRect()->SetSize(axis, sizes[std::size_t(index)]);
        return obj;
    }
};
inline const auto& testFillerClass = Engine::ComponentClass::Register<TestFiller>();

/// A list 200 wide and 250 high, with a filler on the same object.
struct ListWorld : Engine::UiWorld {
    ListWorld() {
        list.content = Engine::SceneObject::Create("content", &list.GetObject()).UseTransform<Engine::RectTransform>();
        list.content->SetSize({200, 250});
        list.GetObject().Add<Engine::Image>();
        list.contentFillerInterface = list.GetObject();
        list.movementType = Engine::ScrollRect::Movement::Unrestricted;
        list.horizontal = false;
        list.inertia = false;
    }
    void Show(std::vector<float> sizes) {
        filler.sizes = std::move(sizes);
        list.RebuildContent();
        Step();
    }

    float Scrolled() const {
        const Engine::Vector2 place = list.content->AnchoredPosition();
        return filler.axis == Engine::Axis::Vertical ? place.y : -place.x;
    }
    // Content moves against the reading direction: position 150 becomes y = 150 on a vertical list
    // but x = -150 on a horizontal one, and Scrolled undoes the same signs.
    void ScrollTo(float position) {
        const bool isVertical = filler.axis == Engine::Axis::Vertical;
        list.content->SetAnchoredPosition(isVertical ? Engine::Vector2{0, position} : Engine::Vector2{-position, 0});
        Step();
        Step();
    }
    /// The items in sight, first to last: "3@-20 4@80" begins with item 3, of which 20 are hidden.
    std::string Seen() const {
        std::vector<std::pair<float, std::string>> items;
        for (const Engine::Transform* child : list.content->Children())
            if (child->GetObject().IsActive() && !child->GetObject().IsEnding()) {
                const Engine::Vector2 place = const_cast<Engine::Transform*>(child)->AsRect()->AnchoredPosition();
                items.emplace_back((filler.axis == Engine::Axis::Vertical ? -place.y : place.x) - Scrolled(),
                                   child->GetObject().Name());
            }
        // Children may stand in another order than their places once views are reused, so they are
        // sorted by place.
        std::ranges::sort(items);
        std::string seen;
        for (const auto& [place, name] : items)
            seen += (seen.empty() ? "" : " ") + name + "@" + std::to_string(int(std::lround(place)));
        return seen;
    }

    ListScrollRect& list = Make<ListScrollRect>("list", {{0, 0}, {200, 250}});
    // Must stay below list, because members are built in the order of declaration and this one is
    // added to the list's object.
    TestFiller& filler = list.GetObject().Add<TestFiller>();
};
