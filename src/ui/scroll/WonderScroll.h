#pragma once

#include <concepts>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <typeindex>
#include <unordered_map>

#include "engine/object/Data.h"
#include "engine/template/Field.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
#include "ui/scroll/DataSize.h"

/// A list of any length, along either axis, with items of several kinds and sizes. Only what can be seen has a view:
///
///     scroll->BindViewObject<Troop>(*troopRow, {this, &TroopListUI::ShowTroop});
///     scroll->CleanData();
///     scroll->AddData(troops);
///
/// Views are copies of a template that are used again and again, so a function that fills one sets all that it shows.
class WonderScroll : public Engine::Component,
                     public Engine::BeginDragHandler,
                     public Engine::DragHandler,
                     public Engine::EndDragHandler,
                     public Engine::WheelHandler {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;
    enum class Direction { Horizontal, Vertical };
    template <class T>
    using UpdateViewObject = Engine::Callback<void(Engine::RectTransform& view, T& data)>;

    Engine::Field<Direction> direction{this, "direction"};
    Engine::Field<float> spacing{this, "spacing"};  ///< between two items
    /// What the list is seen through; the own rectangle when it is not set.
    Engine::Field<Engine::RectTransform> viewport{this, "viewport", Engine::Unset::StaysEmpty};
    Engine::Field<bool> useSpring{this, "useSpring", true};                ///< a drag lets the list glide on
    Engine::Field<float> springDecayRate{this, "springDecayRate", 0.95f};  ///< what is left of the speed after a frame
    Engine::Field<bool> flexibleBound{this, "flexibleBound", true};        ///< goes beyond the edges and comes back
    Engine::Field<float> adjustForceRate{this, "adjustForceRate", 0.2f};   ///< the share of that way back in a frame
    Engine::Field<bool> autoAlign{this, "autoAlign", true};                ///< rests with an item in the middle
    Engine::Field<float> alignSpeedRate{this, "alignSpeedRate", 0.95f};    ///< the share of the way there in a frame
    Engine::Field<bool> smoothRemove{this, "smoothRemove", true};          ///< items shrink before they go
    Engine::Field<float> smoothTime{this, "smoothTime", 0.3f};             ///< in seconds
    Engine::Field<bool> dynamicSize{this, "dynamicSize"};                  ///< takes over the sizes of the views

    /// Says how data of a class, and not of classes derived from it, is shown. Once for each class.
    template <std::derived_from<Engine::Data> T>
    void BindViewObject(Engine::RectTransform& viewObj, UpdateViewObject<T> doUpdateViewObject) {
        Bind(typeid(T),
             {&viewObj, [update = std::move(doUpdateViewObject)](Engine::RectTransform& view, Engine::Data& data) {
                  update(view, static_cast<T&>(data));
              }});
    }

    // What is added can be seen after the next change; a list begins with CleanData.
    template <std::derived_from<Engine::Data> T>
    void Add(std::shared_ptr<T> data) {
        const Engine::DataPtr added[] = {std::move(data)};
        Append(typeid(T), added);
    }
    template <std::derived_from<Engine::Data> T>
    void AddData(const std::vector<std::shared_ptr<T>>& dataAy) {
        Append(typeid(T), std::vector<Engine::DataPtr>(dataAy.begin(), dataAy.end()));
    }
    void CleanData();
    void Remove(const Engine::DataPtr& data) { RemoveAt(IndexOf(data)); }
    void RemoveAt(int idx);

    /// Brings an item to the middle, as far as the ends of the list allow.
    void HighLight(int targetIdx, bool anim);
    void HighLight(const Engine::DataPtr& target, bool anim) { HighLight(IndexOf(target), anim); }
    void UpdateViewObjectSize(const Engine::DataPtr& target, float size);

    /// Null while the item is out of sight.
    Engine::RectTransform* GetViewObjIfVisible(int dataIdx) const;
    /// The item at a place in the view, from 0 at its start to 1 at its end; -1 where there is none.
    int GetDataId(float viewPosition) const;

    void Repaint();
    /// The viewport has another size now.
    void ResizeViewport();

    int Count() const { return int(_listFillers.size()); }
    const std::vector<Engine::DataPtr>& DataSources() const { return _listFillers; }
    bool IsHorizontal() const { return direction == Direction::Horizontal; }
    bool EnableDragging() const { return _enableDragging; }
    /// While it is off drags are ignored; the present one ends.
    void SetEnableDragging(bool enable);

    void OnCreated() override { Initialize(); }
    void OnFrame() override;
    void OnDisabled() override { _isDragging = false; }
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;
    void OnWheel(Engine::PointerEvent& event) override;

private:
    struct TypeViewObject {
        Engine::Ref<Engine::RectTransform> ViewObject;  ///< the template
        std::function<void(Engine::RectTransform& view, Engine::Data& data)> UpdateViewObject;
    };
    /// A copy of a template.
    struct ItemView {
        Engine::RectTransform* rect;
        const Engine::RectTransform* original;
        bool isWorking = false;
    };
    using Views = std::deque<ItemView>;  ///< grows without moving its views

    Engine::RectTransform& View() const { return viewport ? *viewport : *GetTransform().AsRect(); }
    void Initialize();
    void Bind(const std::type_info& type, TypeViewObject binding);
    const TypeViewObject& BindingOf(const std::type_info& type) const;
    void Append(const std::type_info& type, std::span<const Engine::DataPtr> data);
    /// -1 for data that is not in the list.
    int IndexOf(const Engine::DataPtr& data) const;
    bool IsInList(int idx) const { return idx >= 0 && idx < Count(); }

    // The steps of a frame.
    void Spring();
    void Align();
    void Ease();
    void CheckEdges();
    void UpdateViewObjectsSize();

    void SortViewObjects(float offset);
    void Reposition(float offset);
    ItemView& FindStandbyViewObject(Engine::RectTransform& original);
    void Park(ItemView& view);
    void RefreshAllPrevViewObjects();
    Engine::Routine RemoveSmoothly(Engine::DataPtr data);
    void RemoveNow(int idx);
    void SetForce(float force);
    void StopMotion();

    std::optional<DataSize> _dataSize;
    std::unordered_map<std::type_index, TypeViewObject> _dicTypeViewObj;
    std::vector<Engine::DataPtr> _listFillers;
    std::unordered_map<const Engine::RectTransform*, Views> _dicStandbyViewObjects;  ///< by template
    std::map<int, ItemView*> _dicDataIdxViewObj;                                     ///< what is shown
    float _offset = 0;  ///< of the start of the view from that of the first item
    bool _isDirty = false;
    bool _hasLeftForce = false;
    float _leftForce = 0;  ///< units a frame
    bool _isDragging = false;
    float _lastDrag = 0;  ///< the list's way in the last frame of a drag
    std::uint64_t _lastDragFrame = 0;
    std::optional<float> _highlightOffset;  ///< where the list is on its way to
    bool _enableDragging = true;
};
