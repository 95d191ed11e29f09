/*
 * Builds the grid anew at each showing: it collects pointers to the rows of the table, brings the
 * icons up to their number and loads a picture into each icon in use. A click stores only an
 * index, which Selected() turns back into a row.
 */
#include "player/screens/portraits/PlayerPortaitUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(PlayerPortaitUI);

void PlayerPortaitUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _portraitList.clear();
    for (const TableManager::PortraitSetting& row : TableManager::PortraitSettings::GetAll())
        _portraitList.push_back(&row);
    Engine::SceneObject& first = HeadIcon->GetObject();
    if (_iconList.empty()) _iconList.emplace_back(HeadIcon.Get());
    while (_iconList.size() < _portraitList.size())
        _iconList.emplace_back(first.Clone(first.Parent()).Get<Engine::Image>());

    // Icons outlast a showing, so there can be more of them than rows: with 5 icons and 3 rows,
    // indices 3 and 4 are hidden.
    for (std::size_t index = 0; index < _iconList.size(); ++index) {
        Engine::Image& icon = *_iconList[index];
        icon.GetObject().SetActive(index < _portraitList.size());
        if (index >= _portraitList.size()) continue;
        auto& click = icon.GetObject().GetOrAdd<Engine::Button>().MainEvent();
        // A reused icon would otherwise gather one more handler at each showing.
        click.Clear();
        click.Add(this, [this, index] { _selectIndex = index; });
        ImageLoader::Load(_portraitList[index]->IconResourcesPath(), &icon);
    }
}

void PlayerPortaitUI::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
}

const TableManager::PortraitSetting* PlayerPortaitUI::Selected() const {
    HOTFIX(Selected);
    return _selectIndex < _portraitList.size() ? _portraitList[_selectIndex] : nullptr;
}
