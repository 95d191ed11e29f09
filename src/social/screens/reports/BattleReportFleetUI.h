#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"

class BattleReportDetailUI;
class GuildFlagMixer;
class LanguageSwitcher;
class LocationTextUI;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}
namespace MailExtraData {
class PlayerFleet;
struct GuildBuildingReport;
}  // namespace MailExtraData

/// One side of a battle: a player alone, or an alliance or its building, with the sums of all fleets.
class BattleReportFleetUI : public BaseComponent {
public:
    using Fleets = std::vector<MailExtraData::PlayerFleet>;
    using Flag = std::shared_ptr<const Wire::GuildFlag>;

    // Null for no building. A computer's fleet has text keys for names; of a hidden side the figures are withheld.
    void Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName, const Flag& guildFlag,
              BattleReportDetailUI* battleReportDetailUI, bool isNPC);
    void Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName, const Flag& guildFlag,
              BattleReportDetailUI* battleReportDetailUI, const MailExtraData::GuildBuildingReport* buildingInfo,
              bool isHide);
    void Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName, const Flag& guildFlag,
              BattleReportDetailUI* battleReportDetailUI, const MailExtraData::GuildBuildingReport* buildingInfo,
              bool isNPC, bool isHide);

    void OnClickDetail();

private:
    static constexpr std::size_t InformationCount = 6;

    void ShowPlayer(const MailExtraData::PlayerFleet& fleet);
    void ShowAlliance(const std::string& shortName, const std::string& guildName, const Flag& guildFlag);
    void ShowBuilding(const std::string& shortName, const MailExtraData::GuildBuildingReport& building);
    /// Without a flag its place stays empty.
    void ShowFlag(const Flag& flag);
    void ShowTotals(const Fleets& fleets);
    void OnDebugInfo(bool previous, bool current);

    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<GuildFlagMixer> GuildFlag{this, "GuildFlag"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<Engine::Text> ShipCountText{this, "ShipCountText"};
    Engine::Field<Engine::Text> PlayerCountText{this, "PlayerCountText"};
    Engine::Field<Engine::Text> PowerText{this, "PowerText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    /// Ships, kills, unharmed, a line for developers, damaged and lost.
    Engine::FieldList<Engine::Text> FleetInformationTexts{this, "FleetInformationTexts", InformationCount};
    BoolInvokeEvent CoordinateEvent{this, "CoordinateEvent"};  ///< whether its place is told

    Engine::Ref<BattleReportDetailUI> _battleReportDetailUI;
    bool _isNPC = false, _isHide = false;
    std::int64_t _battleDamageCount = 0;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
