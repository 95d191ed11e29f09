/*
 * Turns runs of records into rows cloned from hidden templates. Add gathers runs in _added, Show
 * or Update moves them to _taken, and ShowTaken makes them _shown once no row is in use. From
 * there a list pulls its rows through GetListItem, or, without a list, FillBesideTemplates fills
 * one row for each record. Runs name their kind by its index in _kinds, so kinds are only ever
 * appended.
 */
#include "ui/lists/RecordRows.h"

#include <numeric>

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/ui/UiEvents.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/messages/MessageBoxManager.h"

// What is shown.

void RecordRows::Show() {
    Take(true);
}

void RecordRows::Update() {
    Take(false);
}

void RecordRows::Take(bool beginsAtTop) {
    const bool isWaiting = _taken.has_value();
    // A call during a wait replaces the waiting runs and drops their callbacks, but an earlier
    // wish to begin at the top is kept. The routine already started then shows the newer runs.
    _beginsAtTop = beginsAtTop || (isWaiting && _beginsAtTop);
    _taken = std::exchange(_added, {});
    _next.clear();
    if (!AreInUse())
        ShowTaken();
    else if (!isWaiting)
        Engine::Runtime::Current().StartRoutine(ShowOnceFree(this));
}

void RecordRows::WhenShown(std::function<void()> next) {
    _taken ? _next.push_back(std::move(next)) : next();
}

// The reference is tested after each frame, since by then the owner may be gone or may have shown
// the runs through another call.
Engine::Routine RecordRows::ShowOnceFree(Engine::Ref<RecordRows> self) {
    while (self && self->_taken && self->AreInUse()) co_await Engine::NextFrame();
    if (self && self->_taken) self->ShowTaken();
}

bool RecordRows::AreInUse() const {
    const auto& pointers = Engine::Service<Engine::UiEvents>();
    const auto* const boxes = Utility::MessageBoxManager::Instance();
    const bool isAsking = boxes && boxes->IsShowing();
    return std::ranges::any_of(_kinds, [&](const Kind& kind) {
        return std::ranges::any_of(kind.rows, [&](const auto& row) {
            return row && row->IsActive() && (pointers.IsHeld(*row) || (isAsking && boxes->IsAwaitedIn(*row)));
        });
    });
}

void RecordRows::ShowTaken() {
    _shown = std::make_shared<Runs>(std::move(*_taken));
    // Reset before the rows are filled, so that a fill function calling Show or Update isn't taken
    // for a second call during a wait.
    _taken.reset();
    FillRows();
    // Moved out before the loop, because a callback may call Show or Update, which clears _next.
    for (const auto& next : std::exchange(_next, {})) next();
}

void RecordRows::FillRows() {
    if (!_list) return FillBesideTemplates();
    if (!std::exchange(_beginsAtTop, false)) return Refresh();
    for (Kind& kind : _kinds) kind.rows.clear();  // the list makes them anew
    (*_list)->RebuildContent(this);
}

void RecordRows::Refresh() {
    if (!_list) return FillBesideTemplates();
    (*_list)->SetContentFillerInterface(this);
    (*_list)->RefreshContent();
}

void RecordRows::Add(Kind kind, std::size_t count, FillRow fill) {
    _added.push_back({PlaceOf(std::move(kind)), count, std::move(fill)});
}

std::size_t RecordRows::PlaceOf(Kind kind) {
    // A loop that adds a rank row and then member rows gets the kinds 0, 1, 0, 1 and so on, as the
    // same template and fill type lead back to the same place.
    for (std::size_t place = 0; place < _kinds.size(); ++place)
        if (_kinds[place].original == kind.original && _kinds[place].fill == kind.fill) return place;
    kind.original->SetActive(false);
    _kinds.push_back(std::move(kind));
    return _kinds.size() - 1;
}

Engine::SceneObject& RecordRows::MakeRow(Kind& kind, Engine::SceneObject* parent) {
    Engine::SceneObject& row = kind.original->Clone(parent);
    row.SetActive(true);
    kind.rows.emplace_back(row);
    return row;
}

// Without a list.

void RecordRows::FillBesideTemplates() {
    // This copy of the pointer keeps the runs and the running fill function alive if _shown is
    // replaced meanwhile.
    const std::shared_ptr<Runs> runs = _shown;
    // Rows destroyed elsewhere leave empty references, which must go before places are counted and
    // rows dereferenced.
    for (Kind& kind : _kinds) std::erase_if(kind.rows, [](const auto& row) { return !row; });
    // Counts the rows taken of each kind across all runs. With runs of 2, 3 and 1 rows of the
    // kinds 0, 1 and 0, the last run gets place 2 of kind 0.
    std::vector<std::size_t> used(_kinds.size());
    Engine::Transform* before = nullptr;
    for (Run& run : *runs) {
        for (std::size_t index = 0; index < run.count; ++index) {
            Kind& kind = _kinds[run.kind];
            const std::size_t place = used[run.kind]++;
            Engine::SceneObject& row =
                place < kind.rows.size() ? *kind.rows[place] : MakeRow(kind, kind.original->Parent());
            run.fill(row, index);
            row.SetActive(true);
            // RecordRows of one kind are in their order from the start.
            if (_kinds.size() > 1 && before && row.GetTransform().SiblingIndex() < before->SiblingIndex())
                row.GetTransform().SetSiblingIndex(before->SiblingIndex());
            before = &row.GetTransform();
        }
    }
    // Surplus rows are hidden, not destroyed, so that a later call with more records can use them
    // again.
    for (std::size_t kind = 0; kind < used.size(); ++kind)
        for (std::size_t place = used[kind]; place < _kinds[kind].rows.size(); ++place)
            _kinds[kind].rows[place]->SetActive(false);
}

// In a list.

std::pair<RecordRows::Run*, std::size_t> RecordRows::Find(Runs& runs, int index) {
    // With runs of 2 and 3 rows, index 4 passes the first run, leaving 2, and ends at place 2 of
    // the second. An index beyond the last run gives null.
    auto place = std::size_t(index);
    for (Run& run : runs) {
        if (place < run.count) return {&run, place};
        place -= run.count;
    }
    return {};
}

int RecordRows::CountOf(const Runs& runs) {
    return std::accumulate(runs.begin(), runs.end(), 0,
                           [](int count, const Run& run) { return count + int(run.count); });
}

int RecordRows::GetItemType(int index) {
    const Run* const run = Find(*_shown, index).first;
    return run ? int(run->kind) : 0;
}

Engine::SceneObject* RecordRows::GetListItem(int index, int itemType, Engine::SceneObject* row) {
    const std::shared_ptr<Runs> runs = _shown;
    const auto [run, place] = Find(*runs, index);
    if (!run) return nullptr;
    if (!row) {
        row = &MakeRow(_kinds[std::size_t(itemType)], &(*_list)->content->GetObject());
    }
    run->fill(*row, place);
    return row;
}
