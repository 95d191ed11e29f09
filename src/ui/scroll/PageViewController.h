#pragma once

#include <algorithm>
#include <array>
#include <deque>
#include <map>

#include "engine/template/Field.h"
#include "engine/ui/ScrollRect.h"

/// A component that fills the pages of a page view.
class IPageContentFiller {
public:
    virtual int GetPageCount() = 0;
    /// Pages of one type may share their objects.
    virtual int GetPageType(int index) = 0;
    /// Answers the filled page: `obj`, a page of the same type that is free, or another one, as when it is null.
    virtual Engine::SceneObject* GetPage(int index, Engine::SceneObject* obj) = 0;

protected:
    ~IPageContentFiller() = default;
};

/// Shows one page at a time in a scroll view that moves sideways and rests on whole pages. However many there are, only
/// the page and its neighbours exist, in three slots that the template lays out side by side, each as wide as the view.
class PageViewController : public Engine::Component {
public:
    static constexpr float SmoothTime = 0.2f;

    Engine::Field<bool> loop{this, "loop"};  ///< the first page follows the last one
    Engine::Field<bool> initializeOnStart{this, "initializeOnStart"};
    Engine::Field<Engine::Scrollbar> scrollbar{this, "scrollbar"};  ///< that of the scroll view, for its position
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect"};
    Engine::FieldList<Engine::RectTransform> pages{this, "pages", SlotCount};
    Engine::Field<Engine::SceneObject> contentFiller{this, "contentFiller"};  ///< has an IPageContentFiller

    using OnPageChanged = Engine::Callback<void(int pageIndex)>;
    using OnPageRecycled = Engine::Callback<void(Engine::SceneObject* page)>;
    Engine::CallbackList<int> OnPageChange;
    /// A page has left the view.
    Engine::CallbackList<Engine::SceneObject*> OnPageRecycle;

    int CurrentPageIndex() const { return _curPageIndex; }
    int TotalPageCount() const { return _totalPageCount; }
    /// Pages are built only once the size of the view is known.
    bool SizeDetected() const { return _sizeDetected; }

    /// Asks the filler anew for all pages. An index that there is not stands for the first page.
    void Refresh(int startPageIndex);
    /// The same with new page objects.
    void Rebuild(int startPageIndex);
    void GotoNextPage();
    void GotoPreviousPage();

    // For the pointer's events on the scroll view.
    void OnPointerDown();
    void OnPointerUp();

    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr std::size_t SlotCount = 3;
    static constexpr int NoPage = -1;
    static constexpr std::size_t MostPooled = 3;  ///< free pages of a type

    struct PageRecord {
        int pageType = 0;
        int pageIndex = NoPage;
        Engine::Ref<Engine::SceneObject> pageObj;
    };
    struct Slot {
        Engine::Ref<Engine::RectTransform> place;
        PageRecord record;
        bool IsUsed() const { return record.pageIndex != NoPage; }
    };
    using Pages = std::array<int, SlotCount>;
    using Pool = std::deque<Engine::Ref<Engine::SceneObject>>;

    void DetectSize();
    void Begin(int startPageIndex);
    /// A page with its neighbours, from left to right.
    Pages PagesAround(int page) const;
    /// The slot in which a page stands when it is the current one.
    std::size_t PlaceOf(int page) const;
    /// Fills the slots for the current page. Those that show what they should stay as they are.
    void Show(int page);
    /// Moves all slots to the right; what leaves there comes back at the left. Negative steps go the other way.
    void TurnSlots(std::ptrdiff_t steps);
    void CreatePage(Slot& slot, int page);
    void RecyclePage(Slot& slot);

    // The slots in use lie side by side.
    std::size_t FirstUsed() const { return _slots.front().IsUsed() ? 0 : 1; }
    std::size_t UsedCount() const { return std::size_t(std::ranges::count_if(_slots, &Slot::IsUsed)); }
    /// Where the scroll bar stands while a slot is seen.
    float ValueOf(std::size_t slot) const;
    void SetValue(float value);
    void MoveTo(std::size_t slot);
    void Move();

    bool _isMoving = false;
    std::size_t _targetSlot = 0;
    float _moveSpeed = 0;
    Engine::Ref<IPageContentFiller> _contentFiller;
    bool _rebuildAfterDetectedSize = false;
    bool _sizeDetected = false;
    Engine::Vector2 _viewPortSize;
    int _totalPageCount = 0;
    int _curPageIndex = 0;
    std::array<Slot, SlotCount> _slots;  ///< from left to right
    Engine::Ref<Engine::SceneObject> _pool;
    std::map<int, Pool> _typeToObjectDic;  ///< free pages by type
};
