/*
 * Fills a strip with buttons for the table rows of one sprite type and remembers the chosen table
 * id. A click or SelectByTableId moves the strip through the snap helper; Select takes the index
 * where it rests, turns it into a table id and hands that to the mixer. Both directions rely on
 * _listTableId, whose order is that of the buttons. The list must be built before it is used, so
 * both selecting methods call Initialize first.
 */
#include "alliance/screens/founding/FlagSpriteBuilder.h"

#include <algorithm>

#include "alliance/flags/GuildFlagMixer.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/GuildSettings.h"
#include "ui/images/IconLoader.h"
#include "ui/scroll/ScrollBarSnapHelper.h"

ENGINE_COMPONENT(FlagSpriteBuilder);

void FlagSpriteBuilder::OnStart() {
    HOTFIX(OnStart);
    Initialize();
    // The strip does not follow before it has started.
    if (_selectedTableId != 0) SelectByTableId(_selectedTableId);
}

void FlagSpriteBuilder::Initialize() {
    HOTFIX(Initialize);
    // Set before the work is done, so a call that comes while the strip is being built returns at
    // once too.
    if (std::exchange(_hasInitialized, true)) return;
    BuildAll();
    sample->GetObject().SetActive(false);
}

void FlagSpriteBuilder::BuildAll() {
    HOTFIX(BuildAll);
    for (const auto& row : TableManager::GuildFlagSettings::GetAll()) {
        if (row.Type != int(spriteType.Get())) continue;
        if (!AddButton(row.ResourceId)) break;
        _listTableId.push_back(row.GuildFlagID);
    }
    _snapHelper->SetSteps(int(_listTableId.size()));
}

bool FlagSpriteBuilder::AddButton(int resourceId) {
    HOTFIX(AddButton, resourceId);
    const auto* const icon = TableManager::IconResourcesSettings::Get(resourceId);
    if (!icon) {
        Debug::LogErrorFormat("FlagSpriteBuilder: ResourceId({0}) not found", resourceId);
        return false;
    }
    Engine::SceneObject& option = sample->GetObject().Clone(root);
    option.SetActive(true);
    // The id is appended after its button is made, so the size is this button's position: 0 for
    // the first, 1 for the second.
    option.GetOrAdd<Engine::Button>().onClick.Add(
        this, [this, position = int(_listTableId.size())] { _snapHelper->MoveTo(position); });
    option.Get<IconLoader>()->SetIconPath(icon->Path);
    return true;
}

void FlagSpriteBuilder::SelectByTableId(int tableId) {
    HOTFIX(SelectByTableId, tableId);
    Initialize();
    _selectedTableId = tableId;
    const auto found = std::ranges::find(_listTableId, tableId);
    if (found != _listTableId.end()) _snapHelper->MoveTo(int(found - _listTableId.begin()));
}

void FlagSpriteBuilder::Select(int index) {
    HOTFIX(Select, index);
    Initialize();
    // An empty strip turns down index 0 as well, and the former choice stays.
    if (index < 0 || index >= std::ssize(_listTableId)) return;
    _selectedTableId = _listTableId[std::size_t(index)];
    if (spriteType == FlagSpriteType::Shape)
        _flagMixer->SetShape(_selectedTableId);
    else
        _flagMixer->SetIcon(_selectedTableId);
}
