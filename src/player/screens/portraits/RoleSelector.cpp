/*
 * Shows roles as a ring of views, with the chosen one in slot 0 and its neighbours in slots -1 and
 * 1. SelectRole() sets the resting state outright and reports it; Move() slides the views by one
 * slot and ends in SelectRole(), which settles the new state. Until then _index remains the old
 * role and further moves are dropped.
 */
#include "player/screens/portraits/RoleSelector.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "tables/world/StorySettings.h"
#include "ui/animation/AnimaRolePivot.h"

ENGINE_COMPONENT(RoleSelector);

void RoleSelector::OnCreated() {
    HOTFIX(OnCreated);
    MakeViews();
}

void RoleSelector::MakeViews() {
    HOTFIX(MakeViews);
    // Adds only what is lacking, so a later call makes no duplicates.
    while (_listRoleTrans.size() < roleIds->size()) {
        Engine::SceneObject& view = animaRole->GetObject().Clone(content);
        view.SetActive(true);
        view.GetTransform().SetLocalScale({20, 20, 0});
        _listRoleTrans.emplace_back(view.GetTransform().AsRect());
    }
}

int RoleSelector::GetIndexByDir(int index, Direction direction) const {
    HOTFIX(GetIndexByDir, index, direction);
    const int count = int(_listRoleTrans.size());
    // Going left adds count - 1 to keep the remainder from turning negative: of 5 views, the left
    // of 0 is (0 + 4) % 5 = 4. The ring must not be empty, which callers check first.
    return (index + (direction == Direction::Right ? 1 : count - 1)) % count;
}

void RoleSelector::SelectRole(int index) {
    HOTFIX(SelectRole, index);
    MakeViews();  // a window is shown before the components inside it are created
    if (_listRoleTrans.empty()) return;
    // An index out of range falls back to the first role.
    _index = index >= 0 && index < std::ssize(_listRoleTrans) ? index : 0;
    _isMoving = false;
    const int left = GetIndexByDir(_index, Direction::Left), right = GetIndexByDir(_index, Direction::Right);
    for (int other = 0; other < std::ssize(_listRoleTrans); ++other) {
        // A tween still running would drag the view away from the slot it is given next.
        Engine::StopTweens(View(other));
        if (other == _index || other == left || other == right)
            Place(other, other == _index ? 0 : other == left ? -1 : 1);
        else
            View(other).GetObject().SetActive(false);
    }
    onSelectionChanged(_index);
}

void RoleSelector::Move(int direction) {
    HOTFIX(Move, direction);
    if (_isMoving || _listRoleTrans.empty()) return;
    const int step = direction > 0 ? 1 : -1;
    const int next = GetIndexByDir(_index, Direction(-step));
    // With two views both neighbours are the same one, so it cannot stand on either side; the
    // choice jumps without a slide.
    if (_listRoleTrans.size() < 3) return SelectRole(next);

    _isMoving = true;
    _next = next;
    const int coming = GetIndexByDir(next, Direction(-step)), leaving = GetIndexByDir(_index, Direction(step));
    // Of three roles the one that leaves is also the one that comes.
    if (leaving != coming) Slide(leaving, 2 * step);
    // Placing comes before sliding: it switches on a view that SelectRole() may have hidden, loads
    // its figure and sets the start. With step 1 this view goes from slot -2 to -1, the current
    // one from 0 to 1 and the next one to 0.
    Place(coming, -2 * step);
    Slide(coming, -step);
    Slide(_index, step);
    Slide(next, 0).OnEnd(this, [this, next] { SelectRole(next); });
}

Engine::Vector3 RoleSelector::SizeAt(int slot) const {
    HOTFIX(SizeAt, slot);
    return slot == 0 ? mainSize.Get() : std::abs(slot) == 1 ? subSize.Get() : Engine::Vector3();
}

void RoleSelector::Place(int index, int slot) {
    HOTFIX(Place, index, slot);
    Engine::RectTransform& view = View(index);
    view.GetObject().SetActive(true);
    view.SetAnchoredPosition({float(slot) * offset, 0});
    view.SetLocalScale(SizeAt(slot));

    // Only now, since a view that is hidden drops its load. One that has its figure keeps it.
    const auto* const role = TableManager::StoryRoleSettings::Get(roleIds.Get()[std::size_t(index)]);
    AnimaRolePivot* const figure = view.Get<AnimaRolePivot>();
    // Focus is decided when the load ends, by the _index of that moment.
    if (role) figure->Load(role->RolePic, {figure, [this, figure, index] { figure->SetFocus(index == _index); }});
}

Engine::Tween RoleSelector::Slide(int index, int slot) {
    HOTFIX(Slide, index, slot);
    Engine::RectTransform& view = View(index);
    view.Get<AnimaRolePivot>()->SetFocus(slot == 0);
    Engine::ScaleTo(view, SizeAt(slot), duration);
    // Both tweens last equally long, so the end of this one serves Move() as the end of the slide.
    return Engine::MoveAnchoredTo(view, {float(slot) * offset, 0}, duration);
}
