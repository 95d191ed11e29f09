/*
 * Shows the chosen option as a caption and opens a list of all options on a click. Show makes the
 * list from the template or from scratch, puts a blocker behind it that closes it on a click
 * elsewhere, and clones one row for each option. A change of a row's toggle leads to Choose, which
 * closes the list and passes the index to SetValue. `_list` is set only while the list is open and
 * keeps a second one from opening.
 */
#include "engine/ui/Dropdown.h"

#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Toggle.h"

namespace Engine {

ENGINE_COMPONENT(Dropdown);
ENGINE_OPERATION(Dropdown, SetValue);
ENGINE_OPERATION(Dropdown, Show);
ENGINE_OPERATION(Dropdown, Hide);

namespace {

/// Above all windows, which count from 0 in their layers.
constexpr int ListOrder = 30000;

void DrawInFront(SceneObject& object, const Canvas& like, int order) {
    Canvas& canvas = object.GetOrAdd<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingLayerName = like.sortingLayerName.Get();
    canvas.sortingOrder = order;
    object.GetOrAdd<GraphicRaycaster>();
}

/// A list that would reach below the screen hangs above its button, if there is room.
void KeepOnScreen(SceneObject& list, const RectTransform& button, const RectTransform& screen) {
    // Corner 0 is the lower left one, corner 1 the upper left one.
    const auto place = list.GetTransform().AsRect()->WorldCorners();
    const float bottom = place[0].y, top = place[1].y, buttonTop = button.WorldCorners()[1].y;
    // For a button with its top at 130 and a list from -50 to 100, the list needs room up to 280.
    // If the screen reaches that far, it moves up by 180 and spans 130 to 280.
    if (bottom >= screen.WorldCorners()[0].y || buttonTop + top - bottom > screen.WorldCorners()[1].y) return;
    list.GetTransform().SetPosition(list.GetTransform().Position() + Vector3{0, buttonTop - bottom, 0});
}

}  // namespace

void Dropdown::SetValue(int index) {
    // Without options the index becomes 0. Setting the value it already has raises no event.
    if (!_value.Change(std::clamp(index, 0, std::max(int(_options.Size()) - 1, 0)))) return;
    ShowCaption();
    onValueChanged.Raise(_value);
}

void Dropdown::AddOption(const std::string& text, std::shared_ptr<Sprite> image) {
    Option& option = _options.Add().Get();
    option.text = text;
    option.image = std::move(image);
    // The new option may be the chosen one, as the first is when the value is 0.
    ShowCaption();
}

void Dropdown::AddOptions(std::span<const std::string> texts) {
    for (const std::string& text : texts) AddOption(text);
}

void Dropdown::ClearOptions() {
    _options.Resize(0);
    _value = 0;
    ShowCaption();
}

void Dropdown::ShowCaption() {
    // A negative value turns into a huge unsigned one, so it too counts as no option and empties
    // the caption.
    const Option* const option =
        std::size_t(_value.Get()) < _options.Size() ? &_options[std::size_t(_value.Get())].Get() : nullptr;
    if (captionText) captionText->SetText(option ? option->text.Get() : std::string());
    if (captionImage) captionImage->SetSprite(option ? option->image.Get() : nullptr);
    if (captionImage) captionImage->SetEnabled(captionImage->GetSprite() != nullptr);
}

SceneObject& Dropdown::MakeList() {
    if (listTemplate) {
        SceneObject& list = listTemplate->Clone(&GetObject());
        list.SetActive(true);
        return list;
    }
    SceneObject& list = SceneObject::Create("List", &GetObject());
    auto& place = list.UseTransform<RectTransform>();
    // Below the button and as wide.
    place.SetPivot({0.5f, 1});
    place.SetAnchors({0, 0}, {1, 0});
    place.SetAnchoredPosition({});
    // The anchors span the button, so a width of 0 here means as wide as that. Four options under
    // a button 30 high make a list of 120.
    place.SetSizeDelta({0, GetRect().Height() * float(_options.Size())});
    list.Add<VerticalLayoutGroup>();
    SceneObject& row = SceneObject::Create("Option", &list);
    row.Add<Toggle>();
    row.Add<Text>();
    return list;
}

void Dropdown::Show() {
    if (_list || !IsActiveAndEnabled() || !IsInteractable()) return;
    SceneObject& list = MakeList();
    // The row of a template may be switched off, hence the search among inactive objects.
    Toggle* const pattern = list.GetInChildren<Toggle>(Inactive::Include);
    if (!pattern) {
        list.Destroy();
        throw std::logic_error("The list of \"" + GetObject().Name() + "\" has no toggle for its options");
    }
    // Has to be set before MakeBlocker, which moves this list to the front.
    _list = list;
    MakeBlocker();
    SceneObject& row = pattern->GetObject();
    for (int i = 0; i < int(_options.Size()); ++i) {
        const Option& option = _options[std::size_t(i)].Get();
        SceneObject& made = row.Clone(row.Parent());
        made.SetActive(true);
        if (Text* text = made.GetInChildren<Text>()) text->SetText(option.text);
        if (Image* image = made.GetInChildren<Image>(); image && option.image.Get()) image->SetSprite(option.image);
        Toggle& toggle = *made.Get<Toggle>();
        // Set before the listener is added, so that marking the current row cannot count as a
        // choice.
        toggle.SetOn(i == _value);
        // Pressing the row that is on turns it off, which is a choice as well.
        toggle.onValueChanged.Add(this, [this, i](bool) { Choose(i); });
        _rows.push_back(toggle);
    }
    // The pattern has served its purpose once all rows are cloned; it goes at once so as not to
    // stand among them.
    row.DestroyNow();
}

void Dropdown::MakeBlocker() {
    Canvas* const canvas = Canvas::Of(GetRect());
    // Without a canvas the list opens with no blocker and keeps its place.
    if (!canvas) return;
    Canvas& root = canvas->Root();
    SceneObject& blocker = SceneObject::Create("Blocker", &root.GetObject());
    blocker.UseTransform<RectTransform>().Stretch();
    // Invisible, but still there for the button to be clicked.
    blocker.Add<Image>().SetColor(Color::Clear());
    blocker.Add<Button>().onClick.Add(this, &Dropdown::Hide);
    // One below the list: 29999 against 30000, so clicks on the rows reach them first.
    DrawInFront(blocker, root, ListOrder - 1);
    DrawInFront(*_list, root, ListOrder);
    KeepOnScreen(*_list, GetRect(), *root.GetTransform().AsRect());
    _blocker = blocker;
}

void Dropdown::Choose(int index) {
    // Closes first, so that listeners of onValueChanged find no open list and may call Show again.
    Hide();
    SetValue(index);
}

// Does no harm when nothing is open.
void Dropdown::Hide() {
    _rows.clear();
    if (_list) _list->Destroy();
    if (_blocker) _blocker->Destroy();
    _list = _blocker = nullptr;
}

void Dropdown::OnEnabled() {
    Selectable::OnEnabled();
    ShowCaption();
}

void Dropdown::OnDisabled() {
    // The blocker hangs below the outermost canvas, not below this object, and would otherwise
    // stay behind and catch clicks.
    Hide();
    Selectable::OnDisabled();
}

void Dropdown::OnFieldSet(std::string_view name) {
    Selectable::OnFieldSet(name);
    ShowCaption();
    // A value that arrives as a field has not gone through the clamp and the event of SetValue, so
    // the event is raised here; ShowCaption copes with an index out of range.
    if (name == "value") onValueChanged.Raise(_value);
}

void Dropdown::OnPointerClick(PointerEvent& event) {
    if (event.button == PointerButton::Left) Show();
}

}  // namespace Engine
