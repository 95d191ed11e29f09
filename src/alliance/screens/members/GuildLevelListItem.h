#pragma once

#include "alliance/screens/members/ItemListProducer.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"

class GuildLevelSwitcher;
class LanguageSwitcher;

namespace Engine {
class Text;
}

/// The heading of a level of positions in a list of members, which unfolds its members and folds them away.
class GuildLevelListItem : public Engine::Component {
public:
    void SetData(const MemberItemData& data);
    void UpdateView();
    void SetButtonState(bool isExpand);

    void OnClickExpand();
    void OnClickShrink();

private:
    void ChangeExpandState(bool isExpand);

    Engine::Field<LanguageSwitcher> levelText{this, "levelText"};
    Engine::Field<GuildLevelSwitcher> levelIcon{this, "levelIcon"};
    Engine::Field<Engine::Text> memberCountText{this, "memberCountText"};
    Engine::Field<Engine::Button> expandButton{this, "expandButton", &GuildLevelListItem::OnClickExpand};
    Engine::Field<Engine::Button> shrinkButton{this, "shrinkButton", &GuildLevelListItem::OnClickShrink};

    MemberItemData _itemData;
};
