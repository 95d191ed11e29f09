#pragma once

#include <optional>
#include <string>

#include "tables/items/ItemTypes.h"
#include "views/items/ResoucesIconCollection.h"
#include "views/tiles/TargetTileWindow.h"

class LanguageSwitcher;
struct ResourceTileInfo;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// Base of those about a resource field, whose amounts follow the clock.
class MineWindow : public TargetTileWindow {
public:
    void OnFrame() override;

    void OnScoutClick();
    void OnAttackClick();
    /// Sends a fleet to gather; whoever is there is attacked.
    void OnAttackDirectlyClick();
    void OnBookmarkClick();
    void OnShareClick();

protected:
    /// Nothing once the tile holds something else.
    std::optional<ResourceTileInfo> Mine() const;
    void ShowKind(int level, const std::string& name, EItemType type);
    /// In each frame, and with `force` when the tile has changed.
    virtual void ShowAmounts(const ResourceTileInfo& mine, bool force) = 0;
    /// Ask in each frame: true once in each interval, and always for what is the player's own.
    bool IsTimeForAmounts(bool isOwn);
    /// Lets the player choose the fleet. With `needGuild` he must be in an alliance.
    void SendFleet(bool needGuild);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Text> areaObjectIdText{this, "areaObjectIdText"};
    Engine::Field<Engine::Image> rssTypeImage{this, "rssTypeImage"};
    Engine::Field<std::shared_ptr<ResoucesIconCollection>> rssInconCollection{this, "rssInconCollection"};
    Engine::Field<float> rssAmountUpdateInterval{this, "rssAmountUpdateInterval"};  ///< in seconds

private:
    float _rssAmountUpdateDuration = 0;
};
