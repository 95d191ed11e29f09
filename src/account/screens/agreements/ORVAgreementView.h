#pragma once

#include "account/sdk/OrvSdkRecords.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"

/// A button for each agreement that the player has signed, which opens its page.
class ORVAgreementView : public Engine::Component {
public:
    struct AgreementButton : Engine::Record {
        Engine::Field<Engine::Button> button{this, "button"};
        Engine::Field<OrvSdk::ORVAgreementType> type{this, "type"};
    };

    /// Connects the buttons. Doing so again changes nothing.
    void Initialize();
    /// Shows the buttons of the agreements that there are, under their names.
    void RefreshView();
    /// Lets a button open the page of an agreement, as it is known at the time of the click.
    void OpenUrlDirectly(Engine::Button& button, OrvSdk::ORVAgreementType type);

    void OnCreated() override;
    void OnEnabled() override;

private:
    void OpenPage(OrvSdk::ORVAgreementType type);

    Engine::FieldList<AgreementButton> _buttons{this, "_buttons"};
    Engine::Field<bool> _refreshOnShow{this, "_refreshOnShow"};
    bool _hasInitialized = false;
};
