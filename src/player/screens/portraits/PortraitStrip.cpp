/*
 * Keeps the rows, the entries that show them and the index of the chosen one in step. Derived
 * strips call Fill() with their rows, after which MoveTo() and OnSnap() set the index and
 * CurrentId() reads it. Entry and row share an index.
 */
#include "player/screens/portraits/PortraitStrip.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "player/screens/portraits/PlayerPortraitTab.h"
#include "player/system/PlayerSystem.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/scroll/ScrollBarSnapHelper.h"

ENGINE_COMPONENT(PortraitStripEntry);
ENGINE_COMPONENT(PortraitStrip);

std::shared_ptr<Engine::Sprite> PortraitStripEntry::Take(const TableManager::PortraitSetting& setting) {
    HOTFIX(Take, setting);
    _setting = &setting;
    return icons.Get()->GetSprite(setting.IconResource);
}

void PortraitStrip::OnStart() {
    HOTFIX(OnStart);
    MoveToOwn();
}

void PortraitStrip::Fill(PortraitStripEntry& original, Rows rows) {
    HOTFIX(Fill, original, rows);
    _rows = std::move(rows);
    // The original serves only as a pattern and is never among the entries; the surplus of a
    // longer earlier list is hidden, not destroyed.
    original.GetObject().SetActive(false);
    while (_entries.size() < _rows.size())
        _entries.emplace_back(original.GetObject().Clone(contentRoot).Get<PortraitStripEntry>());
    for (std::size_t index = 0; index < _entries.size(); ++index) {
        _entries[index]->GetObject().SetActive(index < _rows.size());
        if (index < _rows.size()) _entries[index]->SetPortraitSetting(_rows[index]);
    }
    snapHelper->SetSteps(int(_rows.size()));
}

void PortraitStrip::MoveToOwn() {
    HOTFIX(MoveToOwn);
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        MoveTo(TableManager::PortraitSettings::Get(OwnId(*player)));
}

void PortraitStrip::MoveTo(const TableManager::PortraitSetting* row) {
    HOTFIX(MoveTo, row);
    const auto found = std::ranges::find(_rows, row);
    if (found == _rows.end()) return;
    // Set at once, so that CurrentId() answers the new row without waiting for the strip to come
    // to rest.
    _currentIndex = int(found - _rows.begin());
    snapHelper->MoveTo(_currentIndex);
}

void PortraitStrip::OnSnap(int index) {
    HOTFIX(OnSnap, index);
    // Fill() leaves at least as many entries as rows, so this check covers both lists.
    if (index < 0 || index >= std::ssize(_rows)) return;
    _currentIndex = index;
    _entries[std::size_t(index)]->OnSnap();
}

int PortraitStrip::CurrentId() const {
    HOTFIX(CurrentId);
    // Fill() does not reset the index, so it can lie past a shorter list: index 6 with 5 rows
    // gives 0.
    return _currentIndex < std::ssize(_rows) ? _rows[std::size_t(_currentIndex)]->PortraitID : 0;
}
