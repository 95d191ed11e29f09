/*
 * Declares the mail line for gathered resources. Init is the one entry point and sets each field
 * anew from the mail.
 */
#pragma once

#include "engine/template/Field.h"

class AmountText;
class ItemInfoBindView;
class LanguageSwitcher;
class LocationTextUI;
class MailData;
namespace Engine {
class Text;
}

/// What a fleet has gathered at a resource field. The kit's part is `GatheringReport`.
class ResourceMailUI : public Engine::Component {
public:
    void Init(const MailData& mail);

private:
    Engine::Field<LanguageSwitcher> PlaceName{this, "PlaceName"};
    Engine::Field<LocationTextUI> Coordinate{this, "Coordinate"};
    Engine::Field<Engine::Text> TimeText{this, "TimeText"};
    Engine::Field<ItemInfoBindView> ItemIcon{this, "ItemIcon"};
    Engine::Field<AmountText> GotAmount{this, "GotAmount"};
    // Its parent object is visible only for a tax above 0, so the parent should hold nothing that
    // must stay.
    Engine::Field<AmountText> TaxAmount{this, "TaxAmount"};
    Engine::Field<Engine::SceneObject> UnreadObj{this, "UnreadObj"};
};
