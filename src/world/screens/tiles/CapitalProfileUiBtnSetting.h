#pragma once

#include <string>

#include "core/types/EnumNames.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// What can be done about a port on the world map.
NAMED_ENUM(CaptialProfileBtnType, Enter = 0, Buff, PlayerProfile, Reinforce, SendRss, Scout, Attack, RallyAttack,
           TroopInfo);

/// Which of these buttons the window of a port offers, by what its owner is to the player, as an ".asset" file.
class CapitalProfileUiBtnSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    struct ButtonSetting : Engine::Record {
        Engine::Field<CaptialProfileBtnType> btnType{this, "btnType"};
        Engine::Field<std::string> name{this, "name"};  ///< a text key
    };
    using Buttons = Engine::FieldList<CaptialProfileBtnType>;

    Engine::FieldList<ButtonSetting> btnSettings{this, "btnSettings"};
    // In the order of their places.
    Buttons myCapital{this, "myCapital"};
    Buttons myGuildCaptial{this, "myGuildCaptial"};
    Buttons allianceCaptial{this, "allianceCaptial"};  ///< of an allied alliance
    Buttons othersCapital{this, "othersCapital"};

    /// Empty for a type without a name.
    std::string GetStringByType(CaptialProfileBtnType btnType) const;
};
