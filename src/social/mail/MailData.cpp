/*
 * Builds a mail from a server mail, a chat record, a local row or a bare battle report, and works
 * out what a window shows for it. The two server constructors take the envelope first, settle text
 * and title, and run MarkSystemLine last, because it may change Type and replace the text. Reports
 * stay behind shared pointers, and an absent one is read as an empty record. Titles and contents
 * are mostly text keys in braces, with their parameters kept beside them or computed on request.
 * Whatever depends on the reader's name or language is left to the getters, which turn to the
 * battle report when there is one.
 */
#include "social/mail/MailData.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "social/SocialUtility.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/WeaponSettings.h"

namespace {

using Core::AsWritten;
using MailExtraData::GetLanguage;
using ORVUtility::NameWithGuildName;

/// A report that the server left out reads as an empty one.
template <class Report>
const Report& OrEmpty(const std::shared_ptr<Report>& report) {
    // One static empty record per report type keeps the returned reference valid after the call.
    // When the report exists, the reference lasts only as long as someone holds that report.
    static const Report empty{};
    return report ? *report : empty;
}

// TakeReport and GetMainType list the same three types themselves, so a new kind of battle report
// has to be added there too.
bool IsBattleReport(EMailType type) {
    using enum EMailType;
    return type == eMailType_BattleReport || type == eMailType_NPCBattleReport || type == eMailType_QuickBattleReport;
}

// The mail constructor leaves Photo null for the types listed here. A type that is not listed gets
// a portrait by default.
bool ShowsPortrait(EMailType type) {
    switch (type) {
        using enum EMailType;
        case eMailType_GuildNews:
        case eMailType_CashReward:
        case eMailType_ActivityReward:
        case eMailType_AlienResult:
        case eMailType_WarWeaponReport:
        case eMailType_BattleFailedReport:
        case eMailType_PowerTowerReport:
        case eMailType_WonderReport:
            return false;
        default:
            return true;
    }
}

/// Null for the types that show the server's title.
const char* FixedTitleOf(EMailType type) {
    using enum EMailType;
    // Searched from front to back. GetTitleText is coarser than this table:
    // eMailType_BeScoutReport is titled {UI_Mail_Title_5_2} here but {UI_Mail_Title_5} there.
    static constexpr std::pair<EMailType, const char*> titles[] = {
        {eMailType_ResourceReport, "{UI_Mail_Title_6}"},  {eMailType_ScoutReport, "{UI_Mail_Title_5}"},
        {eMailType_BeScoutReport, "{UI_Mail_Title_5_2}"}, {eMailType_SendGift, "{UI_Mail_Title_1_9}"},
        {eMailType_AlienReport, "{UI_Mail_Title_4_3}"},   {eMailType_Guild, "{UI_Mail_Title_3_2}"},
        {eMailType_Group, "{UI_Mail_Title_3_1}"},         {eMailType_InviteGuild, "{UI_Mail_Title_1_6}"},
        {eMailType_GuildNews, "{UI_Mail_Title_2}"},       {eMailType_ScoutFailedReport, "{UI_Mail_Title_5_4}"},
        {eMailType_WarWeaponReport, "{UI_Mail_Title_7}"}, {eMailType_PowerTowerReport, "{UI_Mail_Title_1_8}"}};
    for (const auto& [titled, title] : titles)
        if (titled == type) return title;
    // Empty is not the same as null: a battle report drops the server's title, because GetTitle
    // words it from the report for each reader.
    return IsBattleReport(type) ? "" : nullptr;
}

std::string ScoutedPlace(const Wire::ScoutReport& report) {
    const auto& place = report.playerPosition;
    // The wire list may be short. With fewer than three entries the place is left blank instead of
    // reading past the end.
    return place.size() >= 3 ? ORVUtility::CoordinateString(place[0], place[1], place[2]) : std::string();
}

std::string PowerTowerName(int powerTowerId) {
    const auto* const tower = TableManager::PowerTowerSettings::Get(powerTowerId);
    // An id that the table does not know is shown as its number, so 12 becomes "12" and the line
    // still says something.
    return tower ? tower->Name : std::to_string(powerTowerId);
}

std::string AlienText(int alienId) {
    const auto* const alien = TableManager::AliensSettings::Get(alienId);
    return alien ? LocalizationManager::LevelString(alien->Level, alien->Name) : std::to_string(alienId);
}

// The first target present wins, in the order capital, guild building, resource tile. With none of
// them the text is empty.
std::string WeaponTargetText(const Wire::WeaponReport& report, const GetLanguage& getLanguage) {
    if (const auto& capital = report.capitalTarget)
        return NameWithGuildName(capital->guildShortName, AsWritten(capital->playerName));
    if (const auto& building = report.guildBuildingTarget)
        return NameWithGuildName(building->guildShortName, MailExtraData::WorldBuildingName(building->buildingId));
    if (const auto& tile = report.resourceTarget)
        return MailExtraData::ResourceTileText(tile->tileId, tile->isSuper, getLanguage);
    return {};
}

/// Who fired, at what and where, and the effect's name and description.
std::vector<std::string> WeaponParameters(const Wire::WeaponReport& report, const GetLanguage& getLanguage) {
    // The text refers to these by position, so the list has five slots from the start. A missing
    // caster, place or effect leaves its own slot empty and does not shift the later ones.
    std::vector<std::string> list(5);
    if (const auto& caster = report.caster)
        list[0] = NameWithGuildName(caster->guildShortName, AsWritten(caster->playerName));
    list[1] = WeaponTargetText(report, getLanguage);
    if (const auto& place = report.position) list[2] = ORVUtility::CoordinateString(place->k, place->x, place->y);
    const auto& buff = report.buffResult;
    // Without a buff, or with an effect id that the table lacks, slots 3 and 4 stay empty.
    if (const auto* const effect = buff ? TableManager::WeaponEffectSettings::Get(buff->effectId) : nullptr) {
        // Turns a fraction into an unsigned percentage with at most two decimals: -0.125 becomes
        // 1250, then 12.5. The sign is dropped here, so the wording of the effect has to tell a
        // gain from a loss.
        const float percent = std::nearbyint(std::abs(buff->value.Value()) * 10000.f) / 100.f;
        const Core::Argument arguments[] = {percent, effect->BuffTime / 60, 1};
        list[3] = effect->Name;
        // Info goes through getLanguage before the arguments are filled in, so this slot holds
        // finished text, while slot 3 holds the name as the table has it.
        list[4] = LocalizationManager::FormatText(getLanguage(effect->Info), arguments);
    }
    return list;
}

}  // namespace

// A template, because mails and chat records are separate types that merely share these field
// names. Both server constructors call it before anything else in their bodies.
void MailData::TakeEnvelope(const auto& record, bool self) {
    PlayerID = self ? record.u64ReceiverId : record.u64SenderId;
    Name = self ? record.strReceiverName : record.strSenderName;
    const std::int32_t sent = record.n32SendOffsetTime;
    // A send offset of 0 counts as no time given, and the current wire time stands in before the
    // conversion to the server's clock.
    SendTime = Utility::Time::ServerTimeOf(sent == 0 ? Utility::Time::WireTimeNow() : sent);
    Self = self;
    // What the player wrote is read from the start. For the rest, any read offset above 0 means
    // read, and the moment of reading is not kept.
    Read = self || record.n32ReadOffsetTime > 0;
    Collect = record.nCollect > 0;
}

// The steps build on one another. A scout report, for example, first takes the server's text, then
// the title {UI_Mail_Title_5}, and TakeReport finally replaces the text with {UI_Mail_Text_13} and
// the scouted place.
MailData::MailData(const Wire::MailContent& mail, bool self)
    : ID(mail.u64MailId), Title(mail.strTitle), Type(mail.nMailType.As<EMailType>()) {
    TakeEnvelope(mail, self);
    if (const auto& text = mail.contentParameter) SetText(text->strContent, text->parameterText);
    // Must come before TakeReport, which looks at Title for resource transports. Types without a
    // fixed title keep the server's one from the initialiser list.
    if (const char* const title = FixedTitleOf(Type)) Title = title;
    if (ShowsPortrait(Type)) Photo = SocialUtility::PortraitIn(mail);
    TakeReport(mail);
    // Passes the server's own title, not the Title member, because a notice of joining or leaving
    // carries the member's name there. In chat records the name is in the content.
    MarkSystemLine(mail.strTitle, mail.u64SenderId, mail.strSenderName);
}

MailData::MailData(const Wire::PlayerChatContent& chat, bool self)
    : ID(chat.u64PlayerChatId),
      Photo(SocialUtility::PortraitIn(chat)),
      Content(chat.strContent),
      Type(chat.nPlayerChatType.As<EMailType>()) {
    TakeEnvelope(chat, self);
    // The record's guild is the sender's. For the player's own message the other party is the
    // receiver, so the name stays empty.
    if (!self) GuildShortName = chat.strSenderGShortName;
    // A private message has no title to show, so Title stores the id for replies as decimal text
    // and ReplyID parses it back: 42 is kept as "42". Everything else in chat gets the group
    // title.
    Title = Type == EMailType::eMailType_Player ? std::to_string(chat.u64ReplyId.Value()) : "{UI_Mail_Title_3_1}";
    MarkSystemLine(chat.strContent, chat.u64SenderId, chat.strSenderName);
}

// Type and DataType are taken as the row gives them. MarkSystemLine does not run, so a row for a
// notice must already carry its final type, text and parameters.
MailData::MailData(const Columns& columns)
    : ID(columns.mailID),
      IsLocal(true),
      PlayerID(columns.playerID),
      Name(columns.name),
      Title(columns.title),
      Content(columns.content),
      Type(columns.type),
      SendTime(columns.sendTime),
      Read(columns.read),
      Self(columns.self),
      Collect(columns.collect),
      DataType(columns.dataType) {
    // Built even when the columns hold their defaults, so Photo is not null for a local row.
    const auto photo = std::make_shared<Wire::PlayerPhoto>();
    photo->nHeadId = columns.headID;
    photo->strUrl = columns.url;
    photo->level = columns.headLevel;
    photo->vipLevel = columns.headVIPLevel;
    Photo = photo;
    // The last argument turns exceptions off: broken JSON yields a discarded value, which is no
    // array, and ParamList stays empty.
    const auto parameters = nlohmann::json::parse(columns.param, nullptr, false);
    if (!parameters.is_array()) return;
    // Strings are taken without their quotes and other values as their JSON text, so ["a", 5]
    // gives a and 5.
    for (const nlohmann::json& parameter : parameters)
        ParamList.push_back(parameter.is_string() ? parameter.get<std::string>() : parameter.dump());
}

// Wraps a report that came without a mail. ID, name and times keep their defaults, and title and
// content come from the report.
MailData::MailData(std::shared_ptr<const MailExtraData::BattleReportData> data)
    : IsLocal(true), Type(EMailType::eMailType_BattleReport), BattleReportData(std::move(data)) {}

// Sets both together, so that parameters of an earlier text do not stay behind with a new one.
void MailData::SetText(const std::string& content, const std::vector<std::string>& paramList) {
    HOTFIX(SetText, content, paramList);
    Content = content;
    ParamList = paramList;
}

// Keeps the report that belongs to Type and, for many types, replaces the text set from
// contentParameter. It needs the original Type, so it must run before MarkSystemLine. Types that
// fall to the default keep the server's text.
void MailData::TakeReport(const Wire::MailContent& mail) {
    HOTFIX(TakeReport, mail);
    switch (Type) {
        using enum EMailType;
        case eMailType_System:
            RewardInfo = mail.rewardInfo;
            return;
        case eMailType_BattleReport:
        case eMailType_NPCBattleReport:
        case eMailType_QuickBattleReport:
            // Without a report BattleReportData stays null, and the getters then return the empty
            // Title and Content. The receiver is entered as the owner of the report.
            if (const Wire::BattleReport* const report = mail.battleReport.get())
                BattleReportData =
                    std::make_shared<MailExtraData::BattleReportData>(mail.strReceiverName, true, report);
            return Content.clear();
        case eMailType_ResourceReport:
            GatheringData = mail.resGatheringReport;
            // The parameter is not set here: naming the tile needs getLanguage, so
            // GetContentParamList makes it from GatheringData.
            Content = "{UI_Mail_Text_14}";
            return;
        case eMailType_ScoutReport:
            ScoutReportData = mail.scoutReport;
            return SetText("{UI_Mail_Text_13}", {ScoutedPlace(OrEmpty(ScoutReportData))});
        case eMailType_BeScoutReport: {
            // The member is assigned first and the reference taken from it, so the report stays
            // alive while its fields are used. Other cases below do the same.
            const auto& scout = OrEmpty(ScoutReportData = mail.scoutReport);
            return SetText("{UI_Mail_Text_5}", {NameWithGuildName(scout.guildName, AsWritten(scout.playerName))});
        }
        case eMailType_ScoutFailedReport:
            ScoutReportData = mail.scoutReport;
            // Keeps the server's title as Content, since the fixed title has already replaced it
            // in Title. GetContent answers with a fixed key for this type, so this text is not
            // what it returns.
            return SetText(mail.strTitle, {});
        case eMailType_ResourceTransportReport: {
            const auto& transport = OrEmpty(TransportData = mail.resourceTransportReport);
            // This type has no fixed title. An empty one falls back to the standard key, and a
            // bare key gets its braces: Some_Key becomes {Some_Key}, while a title that begins
            // with a brace is left alone.
            if (Title.empty()) Title = GetTitleText(Type);
            if (!Title.starts_with('{')) Title = '{' + Title + '}';
            return SetText(transport.isSender ? "{Message_100063}" : "{Message_100062}",
                           {AsWritten(transport.playerName)});
        }
        case eMailType_SendGift:
            TransportData = mail.resourceTransportReport;
            return SetText("{UI_Mail_Text_9}", {AsWritten(OrEmpty(TransportData).playerName)});
        case eMailType_AlienReport:
            AlienReportData = mail.alienReport;
            return;
        case eMailType_InviteGuild: {
            const auto& guild = OrEmpty(InviteGuildData = mail.invateGuildData);
            return SetText("{UI_Guild_UIAllianceMemberVerify_5}",
                           {AsWritten(guild.leader), AsWritten(guild.shortName), AsWritten(guild.name)});
        }
        case eMailType_CashReward: {
            // The report's own text comes first. If the report or its text is missing, the mail's
            // plain content is used without parameters.
            const auto& text = OrEmpty(CashRewardData = mail.cashReward).contentParameter;
            return text ? SetText(text->strContent, text->parameterText) : SetText(mail.strContent, {});
        }
        case eMailType_ActivityReward: {
            const auto& report = OrEmpty(ActivityReportData = mail.activityReport);
            const auto& text = report.contentParameter;
            // Without a text in the report, tileId serves as the content and tileParameter as its
            // single parameter.
            return text ? SetText(text->strContent, text->parameterText)
                        : SetText(report.tileId, {report.tileParameter});
        }
        case eMailType_WarWeaponReport:
            WeaponReportData = mail.weaponReport;
            // The parameters are computed from WeaponReportData on request, so any that came with
            // the server's text are dropped.
            return ParamList.clear();
        case eMailType_BattleFailedReport:
            return SetText(mail.strContent, {});
        case eMailType_PowerTowerReport:
            // Copied by value into the optional. Without a tower report the text still gets one
            // parameter, an empty one.
            if (mail.powerTowerReport) PowerTowerData.emplace(*mail.powerTowerReport);
            return SetText("{UI_Mail_Text_22}", {PowerTowerData ? PowerTowerName(PowerTowerData->PowerTowerID) : ""});
        case eMailType_WonderReport: {
            // Both the report and its text may be missing, hence the nested fallback. Only the
            // text is taken over; the report itself is not kept.
            const auto& text = OrEmpty(OrEmpty(mail.wonderReport).contentParameter);
            return SetText(text.strContent, text.parameterText);
        }
        default:
            return;
    }
}

// Turns notices of joining and leaving into lines of a group and marks guild mail from the system.
// Earlier steps choose by the original Type, so this has to stay the last one.
void MailData::MarkSystemLine(const std::string& memberName, std::uint64_t senderId, const std::string& senderName) {
    HOTFIX(MarkSystemLine, memberName, senderId, senderName);
    using enum EMailType;
    // A player may be named "1000" too.
    const bool isFromSystem = senderId == SocialUtility::SystemSenderId || (senderId == 0 && senderName == "1000");
    if (Type == eMailType_JoinGroup || Type == eMailType_LeaveGroup) {
        // The exchange reads the old type while setting the new one. From here on the notice
        // counts as a group message, and only DataType tells it from something a player wrote.
        const bool joined = std::exchange(Type, eMailType_Group) == eMailType_JoinGroup;
        DataType = joined ? SystemType::EnterGroup : SystemType::LeaveGroup;
        SetText(joined ? "{UI_Chat_Joined}" : "{UI_Chat_left}", {AsWritten(memberName)});
        Read = true;
    } else if (Type == eMailType_Guild && isFromSystem) {
        // With DataType set, IsWritten is false, so the text is treated as a possible key although
        // guild mail belongs to the Message tab.
        DataType = SystemType::System;
        Read = true;
    }
}

// Includes the raw join and leave types, so that it also answers for a type not yet converted by
// MarkSystemLine. Guild mail shares the Message tab but is no chat.
bool MailData::IsChatType(EMailType mailType) {
    HOTFIX_STATIC(MailData, IsChatType, mailType);
    using enum EMailType;
    return mailType == eMailType_Group || mailType == eMailType_Player || mailType == eMailType_JoinGroup ||
           mailType == eMailType_LeaveGroup;
}

// Types that are not listed land in System, such as resource reports and gifts. IsWritten relies
// on the Message group, so moving a type in or out of it also changes whether its text is taken as
// a key.
MainSystemMailType MailData::GetMainType(EMailType mailType) {
    HOTFIX_STATIC(MailData, GetMainType, mailType);
    switch (mailType) {
        using enum EMailType;
        case eMailType_BattleReport:
        case eMailType_ScoutReport:
        case eMailType_BeScoutReport:
        case eMailType_AlienReport:
        case eMailType_AlienResult:
        case eMailType_ScoutFailedReport:
        case eMailType_WarWeaponReport:
        case eMailType_BattleFailedReport:
        case eMailType_NPCBattleReport:
        case eMailType_QuickBattleReport:
            return MainSystemMailType::BattleReport;
        case eMailType_ResourceTransportReport:
        case eMailType_InviteGuild:
        case eMailType_GuildNews:
            return MainSystemMailType::GuildNews;
        case eMailType_Guild:
        case eMailType_Group:
        case eMailType_Player:
            return MainSystemMailType::Message;
        default:
            return MainSystemMailType::System;
    }
}

// These types are spread over three tabs: resource reports lie in System, transports in GuildNews,
// and the two scouting types in BattleReport.
bool MailData::IsHeapMailType(EMailType mailType) {
    HOTFIX_STATIC(MailData, IsHeapMailType, mailType);
    using enum EMailType;
    return mailType == eMailType_ResourceReport || mailType == eMailType_ResourceTransportReport ||
           mailType == eMailType_BeScoutReport || mailType == eMailType_ScoutFailedReport;
}

// A general title by type. TakeReport falls back on it when a resource transport comes without a
// title.
std::string MailData::GetTitleText(EMailType mailType) {
    HOTFIX_STATIC(MailData, GetTitleText, mailType);
    switch (mailType) {
        using enum EMailType;
        case eMailType_ResourceReport:
            return "{UI_Mail_Title_6}";
        case eMailType_ScoutReport:
        case eMailType_BeScoutReport:
            return "{UI_Mail_Title_5}";
        case eMailType_ResourceTransportReport:
            return "{UI_Mail_Title_5_3}";
        case eMailType_ScoutFailedReport:
            return "{UI_Mail_Title_5_4}";
        case eMailType_AlienReport:
        case eMailType_AlienResult:
            return "{UI_Mail_Title_4_3}";
        case eMailType_InviteGuild:
        case eMailType_GuildNews:
            return "{UI_Mail_Title_2}";
        default:
            return IsBattleReport(mailType) ? "{UI_Mail_Title_4}" : "{UI_Mail_Title_1}";
    }
}

std::string MailData::GetTitleText(MainSystemMailType mainType) {
    HOTFIX_STATIC(MailData, GetTitleText, mainType);
    switch (mainType) {
        case MainSystemMailType::BattleReport:
            return "{UI_Mail_Title_4}";
        case MainSystemMailType::GuildNews:
            return "{UI_Mail_Title_2}";
        case MainSystemMailType::Message:
            return "{UI_Mail_Title_3}";
        default:
            return "{UI_Mail_Title_1}";
    }
}

// Reads back the number that the chat constructor put into Title. A private message whose title is
// no number gives 0, like every other type.
std::uint64_t MailData::ReplyID() const {
    HOTFIX(ReplyID);
    return Type == EMailType::eMailType_Player ? Core::ParseInteger<std::uint64_t>(Title).value_or(0) : 0;
}

// The same battle is a victory for one reader and a failure for another, so the title is worked
// out for the given name.
std::string MailData::GetTitle(const std::string& name) const {
    HOTFIX(GetTitle, name);
    return BattleReportData ? BattleReportData->GetBattleResult(name) : Title;
}

// Pair it with GetContentParamList for the same name, since the parameters fit the key chosen
// here. Three types return a fixed key whatever Content holds.
std::string MailData::GetContent(const std::string& name) const {
    HOTFIX(GetContent, name);
    switch (Type) {
        using enum EMailType;
        case eMailType_ScoutFailedReport:
            return "{UI_Mail_Text_13}";
        case eMailType_WarWeaponReport:
            return "{Weapon_mail_01}";
        case eMailType_AlienReport:
            return "{UI_Mail_Text_15}";
        case eMailType_System:
            // Time tags are resolved at each call and Content is left as it is, so the text
            // follows a change of language.
            return ORVUtility::ParseTimeTag(Content, LocalizationManager::CurrentLanguageCode());
        default:
            return BattleReportData ? BattleReportData->GetBattleDescription(name) : Content;
    }
}

void MailData::GetContentParamList(const std::string& name, const GetLanguage& getLanguage,
                                   std::vector<std::string>& paramList) const {
    HOTFIX(GetContentParamList, name, getLanguage, paramList);
    using enum EMailType;
    // Cleared first, so a battle mail without its report leaves the list empty and not with the
    // caller's old entries.
    paramList.clear();
    if (IsBattleReport(Type)) {
        if (BattleReportData) BattleReportData->GetBattleDescriptionParamList(name, getLanguage, paramList);
    } else if (Type == eMailType_ScoutFailedReport) {
        paramList = {ScoutedPlace(OrEmpty(ScoutReportData))};
    } else if (Type == eMailType_WarWeaponReport) {
        paramList = WeaponParameters(OrEmpty(WeaponReportData), getLanguage);
    } else if (Type == eMailType_AlienReport) {
        paramList = {AlienReportData ? AlienText(AlienReportData->alienId) : ""};
    } else if (Type == eMailType_ResourceReport) {
        const auto& tile = GatheringData;
        paramList = {tile ? MailExtraData::ResourceTileText(tile->tileId, tile->isSuper, getLanguage) : ""};
    } else {
        paramList = ParamList;
    }
}

void MailData::ReadMail() {
    HOTFIX(ReadMail);
    Read = true;
}

void MailData::CollectMail() {
    HOTFIX(CollectMail);
    Collect = true;
}

void MailData::CancelCollectMail() {
    HOTFIX(CancelCollectMail);
    Collect = false;
}

// Compares instead of subtracting, because the difference of unsigned ids would wrap around. Ids 5
// and 7 give 0 - 1 = -1, and equal ids give 0. The result means something only between two mails
// or two thread messages, which are numbered apart.
int MailData::CompareID(const MailData& mail) const {
    HOTFIX(CompareID, mail);
    return int(ID > mail.ID) - int(ID < mail.ID);
}
