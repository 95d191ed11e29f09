#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Engine {

class Toggle;

/// A button that shows one of several options and opens the list of all.
class Dropdown : public Selectable, public PointerClickHandler {
public:
    struct Option : Record {
        Field<std::string> text{this, "text"};
        Field<std::shared_ptr<Sprite>> image{this, "image"};
    };

    /// Raised with the index, by the player's choice and by code alike, only when it changed.
    Event<int> onValueChanged{this, "onValueChanged"};
    Event<int>& MainEvent() { return onValueChanged; }

    int Value() const { return _value; }
    void SetValue(int index);

    const FieldList<Option>& Options() const { return _options; }
    void AddOption(const std::string& text, std::shared_ptr<Sprite> image = nullptr);
    void AddOptions(std::span<const std::string> texts);
    /// Without options the value is 0.
    void ClearOptions();

    Field<Text> captionText{this, "captionText"};
    Field<Image> captionImage{this, "captionImage", Unset::StaysEmpty};
    /// An inactive object from which the list is made; its first toggle stands for one option, with a text and an image
    /// below it. Without one the list is a plain column of texts.
    Field<SceneObject> listTemplate{this, "template", Unset::StaysEmpty};

    /// Opens the list, over everything else; a press beside it closes it.
    void Show();
    void Hide();
    bool IsShown() const { return bool(_list); }
    /// The open list's rows, in the order of the options.
    std::span<const Ref<Toggle>> Rows() const { return _rows; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view name) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowCaption();
    SceneObject& MakeList();
    void MakeBlocker();
    void Choose(int index);

    FieldList<Option> _options{this, "options"};
    Field<int> _value{this, "value"};
    Ref<SceneObject> _list, _blocker;
    std::vector<Ref<Toggle>> _rows;
};

}  // namespace Engine
