/*
 * Controls what is visible in one tier of a tree. ResetFrame hides everything and has to come
 * first; the other methods then switch on just the items and lines that the tier needs.
 */
#include "research/screens/trees/TechTreeItemColumnUI.h"

#include "engine/script/Hotfix.h"
#include "research/screens/trees/TechFrameUI.h"

ENGINE_COMPONENT(TechTreeItemColumnUI);

void TechTreeItemColumnUI::ResetFrame() {
    HOTFIX(ResetFrame);
    // A tier that gets no connection, such as the topmost, keeps these lines hidden.
    FrameUI->GetObject().SetActive(false);
    for (Engine::SceneObject* const item : TechItems) item->SetActive(false);
    for (TechFrame* const frame : HorizontalFrame) frame->Init(FrameState::None);
    for (TechFrame* const frame : VerticalFrame) frame->Init(FrameState::None);
}

void TechTreeItemColumnUI::ShowConnection(const TreeConnection& connection) {
    HOTFIX(ShowConnection, connection);
    FrameUI->GetObject().SetActive(true);
    FrameUI->Init(connection);
}

void TechTreeItemColumnUI::ShowHorizontalFrame(int place, FrameState state) {
    HOTFIX(ShowHorizontalFrame, place, state);
    // The place must lie within the list; a negative one would become a huge index in the cast.
    HorizontalFrame[std::size_t(place)]->Init(state);
}

void TechTreeItemColumnUI::ShowVerticalFrame(int place, FrameState state) {
    HOTFIX(ShowVerticalFrame, place, state);
    VerticalFrame[std::size_t(place)]->Init(state);
}

Engine::SceneObject& TechTreeItemColumnUI::ShowItem(int place) {
    HOTFIX(ShowItem, place);
    Engine::SceneObject& item = *TechItems[std::size_t(place)];
    item.SetActive(true);
    return item;
}
