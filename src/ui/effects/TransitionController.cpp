/*
 * Keeps one page of a list on show. OnStart slides the present page in and the others out;
 * TurnPage later swaps two of them and tells the listeners. Empty entries in the list are passed
 * over at the start and refused as a target.
 */
#include "ui/effects/TransitionController.h"

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TransitionController);

void TransitionController::OnStart() {
    HOTFIX(OnStart);
    for (int page = 0; page < int(_items.Size()); ++page)
        if (TransitionSplit* const item = _items[std::size_t(page)]) item->TweenAnim(page == _page);
}

void TransitionController::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    if (name == "_debugPage") TurnPage(_debugPage);
}

void TransitionController::TurnPage(int next) {
    HOTFIX(TurnPage, next);
    if (next == _page) return;
    // Gives null for an empty entry as well as for a number out of range: with three items 0 to 2
    // can be found, -1 and 3 cannot.
    const auto pageAt = [this](int page) -> TransitionSplit* {
        return page >= 0 && page < int(_items.Size()) ? _items[std::size_t(page)].Get() : nullptr;
    };
    TransitionSplit* const item = pageAt(next);
    if (!item) {
        GetRuntime().GetLog().Write(Engine::LogLevel::Error, Core::Format("There is no page {0} to turn to", next));
        return;
    }
    if (TransitionSplit* const present = pageAt(_page)) present->TweenAnim(false);
    item->TweenAnim(true);
    // Stored before the event, so that listeners already read the new number from Page() and may
    // turn again.
    _page = next;
    _onPageChanged.Raise(next);
}
