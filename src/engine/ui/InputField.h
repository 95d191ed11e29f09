#pragma once

#include <string>

#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Engine {

class InputCaret;

/// A text that the player edits. While he does, the label shows the part around the caret that it has room for.
///
/// Positions count characters. The limit counts UTF-16 units, as the server and the device's keyboard do; a character
/// never enters by half.
class InputField : public Selectable, public PointerClickHandler, public DragHandler {
public:
    enum class ContentType {
        Standard,
        Autocorrected,
        IntegerNumber,
        DecimalNumber,
        Alphanumeric,
        Name,
        EmailAddress,
        Password,
        Pin,
        Custom
    };
    enum class InputType { Standard, AutoCorrect, Password };
    enum class KeyboardType {
        Default,
        Ascii,
        NumbersAndPunctuation,
        Url,
        NumberPad,
        PhonePad,
        NamePhonePad,
        EmailAddress
    };
    enum class LineType { SingleLine, MultiLineSubmit, MultiLineNewline };
    enum class CharacterValidation { None, Integer, Decimal, Alphanumeric, Name, EmailAddress };
    enum class CaretMove { Back, On, WordBack, WordOn, Up, Down, LineStart, LineEnd, TextStart, TextEnd };

    /// Raised with the text, by the player's edits and by code alike, only when it changed.
    Event<std::string> onValueChanged{this, "onValueChanged"};
    /// Raised with the text when the player leaves the field or submits it.
    Event<std::string> onEndEdit{this, "onEndEdit"};
    Event<std::string>& MainEvent() { return onValueChanged; }
    /// Decides about each character in place of the validation, as long as the owner lives: gets the text, the position
    /// and the character, and answers what to insert, or 0 for nothing.
    using Validator = std::function<char32_t(std::u32string_view text, int position, char32_t character)>;
    void SetValidator(const Tracked* owner, Validator validator);

    const std::string& GetText() const { return _text; }
    /// Takes what limit and validation let through. The caret stays, as far as the text reaches.
    void SetText(const std::string& text);

    ContentType GetContentType() const { return _contentType; }
    /// Sets line, input, keyboard and validation as the type needs them; Custom leaves them alone.
    void SetContentType(ContentType type);
    Field<InputType> inputType{this, "inputType"};
    Field<KeyboardType> keyboardType{this, "keyboardType"};
    Field<LineType> lineType{this, "lineType"};
    Field<CharacterValidation> characterValidation{this, "characterValidation"};
    Field<int> characterLimit{this, "characterLimit"};  ///< 0 for none
    Field<bool> readOnly{this, "readOnly"};
    Field<std::string> asterisk{this, "asteriskChar", "*"};  ///< shown for each character of a password
    /// Shows the text.
    Field<Text> textComponent{this, "textComponent"};
    /// Seen while the text is empty.
    Field<Graphic> placeholder{this, "placeholder"};

    /// While it has the focus, typed keys arrive here. It gets it in its next frame.
    void ActivateInputField();
    void DeactivateInputField();
    bool IsFocused() const { return _isFocused; }
    bool IsAboutToBeFocused() const { return _activation.IsRunning(); }

    /// Where typed characters go; the text between caret and anchor is selected.
    int CaretPosition() const { return _caret; }
    int SelectionAnchor() const { return _anchor; }
    void SetCaretPosition(int position) { SetSelection(position, position); }
    void SetSelection(int anchor, int caret);
    void MoveCaret(CaretMove move, bool extendSelection);
    void MoveTextEnd(bool extendSelection) { MoveCaret(CaretMove::TextEnd, extendSelection); }
    void SelectAll();
    std::string SelectedText() const;

    // The keyboard's side; nothing happens while the field cannot be edited.
    void Type(std::string_view characters);
    /// Takes away the selection, or else what the caret would pass.
    void Erase(CaretMove move);
    void Backspace() { Erase(CaretMove::Back); }
    /// The enter key: a new line where the line type has them, else the end of the edit.
    void Submit();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view name) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    bool Hears(PointerNotice notice) const override;

protected:
    struct Stretch {
        int first, end;

        std::u32string_view Of(std::u32string_view text) const {
            return text.substr(std::size_t(first), std::size_t(end - first));
        }
    };
    using TextOf = std::function<std::string(Stretch)>;

    /// Writes the text to the label, places the caret and shows or hides the placeholder.
    void UpdateLabel();
    /// The characters that the label shows while the field has the focus.
    virtual Stretch ShownStretch(std::u32string_view text) const;
    /// Of `count` places, those that fit into the label: from as early as the caret allows to as late as possible.
    Stretch StretchWithRoom(int earliest, int caret, int count, const TextOf& textOf) const;

private:
    /// The text, or as many stars.
    std::u32string ShownCharacters() const;
    int CaretAfter(CaretMove move) const;
    std::optional<int> CaretInNextLine(std::u32string_view text, float upwards) const;
    int CaretUnder(const PointerEvent& event) const;
    char32_t Validate(std::u32string_view text, int position, char32_t character) const;
    Routine Activate();
    bool HasRoomFor(std::u32string_view text, char32_t character) const;
    void Store(std::u32string_view text, int caret);
    bool CanEdit() const { return _isFocused && !readOnly && IsInteractable(); }

    Field<std::string> _text{this, "text"};
    Field<ContentType> _contentType{this, "contentType"};
    Ref<const Tracked> _validatorOwner;
    Validator _validator;
    int _caret = 0, _anchor = 0;
    int _firstShown = 0;  ///< the character with which the label begins
    Ref<InputCaret> _caretView;
    double _pressedAt = 0;  ///< real time
    bool _isFocused = false;
    bool _keepsSelection = false;  ///< when it gets the focus; otherwise the caret goes to the end
    RoutineHandle _activation;
};

}  // namespace Engine
