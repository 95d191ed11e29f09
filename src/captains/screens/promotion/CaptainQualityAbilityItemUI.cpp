/*
 * Fills one row comparing a skill's value now and at the next quality; the name goes in as a
 * localisation key, the values as finished text.
 */
#include "captains/screens/promotion/CaptainQualityAbilityItemUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(CaptainQualityAbilityItemUI);

void CaptainQualityAbilityItemUI::Init(const std::string& name, const std::string& now, const std::string& next) {
    HOTFIX(Init, name, now, next);
    NameText->SetStringKey(name);
    NowValue->SetText(now);
    NextValue->SetText(next);
}
