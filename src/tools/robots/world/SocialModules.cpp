/*
 * Writes mails and chat messages in the robot's name. A text is put together, passed through the
 * filter for forbidden words and sent as an event on the bus of the mail or chat system. A mail
 * needs a group, which is looked up and made if there is none; a chat message needs a channel,
 * which is switched to first. The panel's settings decide on the kind of mail and on the pace of
 * the chat.
 */
#include "tools/robots/world/SocialModules.h"

#include "alliance/system/GuildSystem.h"
#include "events/bus/EventSystem.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailSystem.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/port/PortModules.h"
#include "tools/robots/world/MarchSteps.h"
#include "world/sync/WorldMapSystem.h"

using Localization::LocalizationManager;

namespace {

constexpr float MailSeconds = 5;
constexpr int RandomLetters = 10, ShipToShow = 401;

std::string Translate(const std::string& key) {
    return LocalizationManager::GetTextValue(key);
}

std::string RandomString(const RobotModuleBase& robot) {
    static constexpr std::string_view chars = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text = robot.Get<PlayerSystem>().PlayerName().Value() + " , ";
    for (int letter = 0; letter < RandomLetters; ++letter) text += RobotModuleBase::PickFrom(chars);
    // The filter gets the finished text, so it also sees the player's name and words that the
    // letters form by chance. A robot called Robo7 writes "Robo7 , " and ten letters.
    return ForbiddenKeyHandler::ProcessIllegalWord(text);
}

}  // namespace

// Mail.

bool AutoMailModule::Act(const RobotModuleConfig& config) {
    if (!_mailTimer.Pass(config.passedTime, MailSeconds)) return false;
    const RobotSettings& panel = *config.setting;
    const auto& guild = Get<GuildSystem>();
    // A switch that is on settles the matter even if no letter could go out; the switches below
    // are not tried in its place.
    if (panel.SingleMail()) return SendSingleMail() || !guild.IsJoinGuild();
    if (panel.GroupMail()) return Did("GroupMail");
    // Membership comes first, because SendGuildMail reads the alliance without a check.
    return panel.GuildMail() && guild.IsJoinGuild() && guild.CheckPermission(EGuildAuthority::eGA_GuildMail) &&
           SendGuildMail();
}

bool AutoMailModule::SendSingleMail() {
    if (!Find<WorldMapSystem>()) return false;
    const std::uint64_t self = Get<PlayerSystem>().PlayerId().Value();
    std::vector<const TileInfo*> neighbours;
    MarchSteps::ForEachTileNearHome(*_manager, [&](const TileInfo& tile) {
        // Any other player's capital will do, whatever its alliance.
        if (tile.HasCapital() && tile.CapitalTileInfo().PlayerId != self) neighbours.push_back(&tile);
    });
    if (neighbours.empty()) return false;
    const std::string name = PickFrom(neighbours)->CapitalTileInfo().Name;

    auto& mail = Get<MailSystem>();
    // Mail groups of players are found by name. A new one is added to the model, so that the next
    // letter to the same neighbour finds it there.
    auto group = mail.MailModelInst().GetMailGroupInfo(EMailType::eMailType_Player, name);
    if (!group) {
        group = std::make_shared<MailGroupInfo>(name, name, EMailType::eMailType_Player, 0);
        mail.MailModelInst().AddGroup(group);
    }
    mail.usedEventSystem().SendEvent(MailSendMessageEvent::Allocate(group, RandomString(*this)));
    return Did("SingleMail");
}

bool AutoMailModule::SendGuildMail() {
    const DetailGuildInfo& guild = *Get<GuildSystem>().GuildInfo();
    // Groups of alliances are found by the id as text, 42 as "42"; the alliance's name only goes
    // into a new group.
    const std::string id = std::to_string(guild.GuildId);
    auto& mail = Get<MailSystem>();
    auto group = mail.MailModelInst().GetMailGroupInfo(EMailType::eMailType_Guild, id);
    if (!group) group = std::make_shared<MailGroupInfo>(id, guild.Name, EMailType::eMailType_Guild, guild.GuildId);
    mail.usedEventSystem().SendEvent(MailSendMessageEvent::Allocate(group, RandomString(*this)));
    return Did("GuildMail");
}

// Chat.

bool AutoChatModule::Act(const RobotModuleConfig& config) {
    const RobotSettings& panel = *config.setting;
    if (!_chatTimer.Pass(config.passedTime, panel.chatInterval)) return false;
    // Without an alliance nothing is drawn and the robot speaks to the world. The rate is a share,
    // so 0.3 sets the limit for the draw at 30.
    const bool toGuild = Get<GuildSystem>().IsJoinGuild() && float(Random(100)) <= panel.chatRate * 100;
    const auto channel = toGuild ? ChatSystem::ChannelType::Guild : ChatSystem::ChannelType::World;
    auto& bus = Get<ChatSystem>().usedEventSystem();
    // Sent with ForceNow and ahead of the message, so that the chat is on the right channel when
    // the message comes.
    bus.SendEvent(ChatChangeChannelEvent::Allocate(channel), bus.ForceNow);

    // An empty line means that the list is used up, and a draw decides: 0 gives letters, 1 the
    // place of the capital, anything else a ship.
    std::string message = RobotBehavior::GetNextChat();
    std::shared_ptr<ChatRelatedContent> related;
    if (!message.empty()) {
        message = ForbiddenKeyHandler::ProcessIllegalWord(message);
        _moduleName = "SeqChat";
    } else if (const std::size_t kind = Random(3); kind == 0) {
        message = RandomString(*this);
        _moduleName = "Chat";
    } else {
        // The text stays empty here, as the related content holds what is shown. The two helpers
        // also set the module's name.
        related = kind == 1 ? RandomPosition() : RandomShip();
    }
    bus.SendEvent(ChatMessageEvent::Allocate(channel, message, related));
    return true;
}

std::shared_ptr<ChatRelatedContent> AutoChatModule::RandomPosition() {
    const WorldMapPosition home = MarchSteps::HomeOf(*_manager);
    auto related = std::make_shared<ChatRelatedContent>(&Translate);
    related->SetPositionContent("robot", home.k, home.x, home.y, 1);
    _moduleName = "ChatPosition";
    return related;
}

std::shared_ptr<ChatRelatedContent> AutoChatModule::RandomShip() {
    // A list of its own, so workers can be struck from it. If nothing is left, ShipToShow steps in
    // and PickFrom is not called on an empty list.
    std::vector<int> producible = CollectShip(_manager);
    // Workers have no name for their type.
    std::erase_if(producible,
                  [](int id) { return EShipType(TableManager::ShipSettings::Get(id)->Type) == EShipType::EWorker; });
    const int shipId = producible.empty() ? ShipToShow : PickFrom(producible);
    // Null if the tables lack the ship; the content then gets an empty name, but still the id.
    const TableManager::ShipSetting* const ship = TableManager::ShipSettings::Get(shipId);
    auto related = std::make_shared<ChatRelatedContent>(&Translate);
    related->SetShipContent(
        ship ? Core::Format("{0} {1}", Translate(ship->Name), Translate(ConditionCheck::ShipTypeKey(ship->Type)))
             : std::string(),
        shipId);
    _moduleName = "ChatShip";
    return related;
}
