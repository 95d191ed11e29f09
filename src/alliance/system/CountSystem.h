#pragma once

#include <array>
#include <utility>

#include "app/subsystems/SubsystemBase.h"
#include "events/properties/PropertyKey.h"
#include "events/properties/SubscribableField.h"

class GuildSystem;
class OnConnectionStateChangeEvent;

/// Counts what waits for the player in his alliance, for the badges of the main screen and of the alliance's windows.
/// All counts are published under a name, too.
///
/// Outside an alliance most counts keep their last values: whoever shows them asks for the membership first.
class CountSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::CountSystem;

    using Count = CommonUtility::EventSystem::SubscribableField<int>;

    CountSystem();

    // What the alliance can spend on its buildings.
    const Count& GuildPoint() const { return _guildPoint; }
    const Count& GuildDiagram() const { return _guildDiagram; }

    /// Members who ask for help.
    const Count& HelpCount() const { return _guildHelpCount; }
    /// Gifts to be taken.
    const Count& GuildGiftCount() const { return _guildGiftCount; }
    const Count& GiftLevel() const { return _guildGiftLevel; }
    const Count& GuildBoardUnreadCount() const { return _guildBoardUnreadCount; }
    /// Donations to the research that the player has left.
    const Count& TechCount() const { return _guildTechCount; }

    // When something changed.
    void RecountGiftCount();
    void RecountAuthorityCount();
    void RecountBattle();
    void RecountGuildPoint();
    void RecountGuildCount();

protected:
    void OnAttached() override;
    void OnDetached() override;
    bool DoInitProcess() override;

private:
    using Property = std::pair<PropertyObserve::PropertyKey, const Count&>;
    std::array<Property, 14> Properties() const;

    /// Null when the player is in no alliance.
    const GuildSystem* JoinedGuild();

    void OnConnectionStateChange(const OnConnectionStateChangeEvent& event);
    void OnDisconnected();

    // Rallies.
    Count _battleAttack, _battleDefence, _battleCount;
    Count _guildPoint, _guildDiagram;
    Count _guildHelpCount;
    // What waits for an officer; nothing for those who may not answer.
    Count _verifyCount, _alliesRequestCount, _guildManagerCount;
    Count _guildGiftCount, _guildGiftLevel;
    Count _guildBoardUnreadCount;
    Count _guildTechCount;
    Count _guildCount;  ///< of everything but gifts
};
