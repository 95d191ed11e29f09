/*
 * Declares a line of the mail box that shows a group and reports clicks through two callbacks.
 */
#pragma once

#include "engine/object/Callback.h"
#include "social/screens/mail/BaseMailItemUI.h"

/// A line of the mail box.
class SystemMailItemUI : public BaseMailItemUI {
public:
    using ContentCallback = Engine::Callback<void(const Group& group)>;
    using ToggleCallback = Engine::Callback<void(const Group& group, bool isTicked)>;

    void Init(const Group& group, bool isTicked, ContentCallback onClickContent, ToggleCallback onSelectToggle);

protected:
    void OnClickContent() override;
    void OnClickToggle(bool isTicked) override;

private:
    Engine::Field<Engine::SceneObject> CollectObj{this, "CollectObj"};

    // Replaced by each Init, so a line that is used again does not report to an earlier owner.
    ContentCallback _onClickContent;
    ToggleCallback _onSelectToggle;
};
