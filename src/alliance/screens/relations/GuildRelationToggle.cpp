/*
 * Ties one toggle to the relation in its OjbectRelation field. Switching it on reports that
 * relation to the panel and sets up the two buttons; switching it off disables the panel's
 * buttons.
 */
#include "alliance/screens/relations/GuildRelationToggle.h"

#include "alliance/screens/relations/RelationSettingPanel.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Alliance.h"

ENGINE_COMPONENT(GuildRelationToggle);

EGuildRelation GuildRelationToggle::Own() const {
    return EGuildRelation(OjbectRelation.Get());
}

void GuildRelationToggle::SetRelation(EGuildRelation relation) {
    HOTFIX(SetRelation, relation);
    _relation = relation;
    Toggle->SetOn(relation == Own());
    // Refresh is called here as well, so the buttons are right even if the toggle was already on
    // and SetOn changed nothing.
    if (relation == Own()) Refresh();
}

void GuildRelationToggle::Refresh() {
    HOTFIX(Refresh);
    const bool isAlliance = Own() == EGuildRelation::eAlliance;
    ApplicationButton->GetObject().SetActive(isAlliance);
    ConfirmButton->GetObject().SetActive(!isAlliance);
    for (Engine::Button* const button : {ApplicationButton.Get(), ConfirmButton.Get()})
        button->SetInteractable(Own() != _relation);
}

void GuildRelationToggle::OnToggle(bool isOn) {
    HOTFIX(OnToggle, isOn);
    if (!isOn) return Panel->DisableButtons();  // until another one is on
    Panel->Toggle(Own());
    Refresh();
}
