/*
 * Declares a view that draws the piggy bank's gold against its capacity, once on creation and
 * again whenever the store's content changes.
 */
#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class LanguageSwitcher;

namespace Engine {
class Image;
}

/// How full the piggy bank is.
class PiggyDetailUI : public BaseComponent {
public:
    void OnCreated() override;

private:
    void Refresh();

    Engine::Field<LanguageSwitcher> PiggyLevel{this, "PiggyLevel"};
    Engine::Field<LanguageSwitcher> AccumulatePercent{this, "AccumulatePercent"};
    Engine::Field<Engine::Image> FillAmount{this, "FillAmount"};
};
