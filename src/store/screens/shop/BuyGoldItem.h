/*
 * Draws one gold pack from a table row that it refers to but does not own, and redraws it when the
 * store is refreshed.
 */
#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class GuildGiftIcon;
class LanguageSwitcher;
class PackageBuyButton;

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class CashFlowSetting;
}

/// A pack of gold, with the bonus that its first purchase brings.
class BuyGoldItem : public BaseComponent {
public:
    void OnStart() override;

    void Set(const TableManager::CashFlowSetting& row);
    // Draws the row without keeping it; a later refresh goes back to the row given to Set.
    void UpdateView(const TableManager::CashFlowSetting& row);

private:
    void OnStoreRefresh();

    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<Engine::Text> GetGold{this, "GetGold"};
    Engine::Field<Engine::Text> BonusGold{this, "BonusGold"};
    Engine::Field<PackageBuyButton> BuyButton{this, "BuyButton"};
    Engine::Field<GuildGiftIcon> GiftIcon{this, "GiftIcon"};
    Engine::Field<LanguageSwitcher> FirstBuyText{this, "FirstBuyText"};
    Engine::Field<Engine::SceneObject> FirstBuyIcon{this, "FirstBuyIcon"};

    // Null until the first Set; refreshes are ignored till then.
    const TableManager::CashFlowSetting* _cashFlowSetting = nullptr;
};
