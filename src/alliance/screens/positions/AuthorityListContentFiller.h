#pragma once

#include "alliance/model/GuildAuthority.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class LanguageSwitcher;

namespace TableManager {
class AuthoritySetting;
}

/// A right with a mark for each position that has it, the highest first.
class AuthorityListItem : public Engine::Component {
public:
    void SetData(const TableManager::AuthoritySetting& setting, const std::vector<GuildAuthority::Entry>& positions);

private:
    Engine::Field<LanguageSwitcher> AuthorityName{this, "AuthorityName"};
    Engine::FieldList<Engine::SceneObject> EnableIconList{this, "EnableIconList"};
};

/// All rights and who has them in the player's alliance, whenever it is shown.
class AuthorityListContentFiller : public Engine::Component {
public:
    void OnEnabled() override;

private:
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<AuthorityListItem> Template{this, "Template"};
    RecordRows _rows{ListScrollRect};
};
