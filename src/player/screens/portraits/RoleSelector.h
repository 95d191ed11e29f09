#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class AnimaRolePivot;

/// A carousel of the story's roles: one in the middle, and a smaller one on each side.
class RoleSelector : public Engine::Component {
public:
    enum class Direction { Left = -1, Right = 1 };

    Engine::Field<std::vector<int>> roleIds{this, "roleIds"};
    /// Takes the index of the role in the middle after every change.
    Engine::Callback<void(int)> onSelectionChanged;

    /// The one that comes while they move.
    int SelectedIndex() const { return _isMoving ? _next : _index; }
    /// At once, also during a move. An index without a role counts as the first.
    void SelectRole(int index);
    /// The roles go to the right (1) or to the left (-1). Ignored during a move.
    void Move(int direction);

    void OnCreated() override;

private:
    /// Those that are still missing.
    void MakeViews();
    int GetIndexByDir(int index, Direction direction) const;
    Engine::RectTransform& View(int index) const { return *_listRoleTrans[std::size_t(index)]; }
    // Slots count from the middle: -1 and 1 are the sides, and roles vanish at -2 and 2.
    Engine::Vector3 SizeAt(int slot) const;
    void Place(int index, int slot);
    Engine::Tween Slide(int index, int slot);

    Engine::Field<float> offset{this, "offset", 400};       ///< between two slots
    Engine::Field<float> duration{this, "duration", 0.3f};  ///< of a move, in seconds
    Engine::Field<Engine::Vector3> mainSize{this, "mainSize", {30, 30, 0}};
    Engine::Field<Engine::Vector3> subSize{this, "subSize", {25, 25, 0}};
    Engine::Field<Engine::SceneObject> content{this, "content"};
    Engine::Field<AnimaRolePivot> animaRole{this, "animaRole"};  ///< what the views are copied from

    int _index = 0, _next = 0;
    bool _isMoving = false;
    std::vector<Engine::Ref<Engine::RectTransform>> _listRoleTrans;
};
