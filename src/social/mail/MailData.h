#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "protocol/messages/Forward.h"
#include "social/mail/MailExtraData.h"

enum class EMailType : std::int32_t;

/// The tabs of the mail box.
enum class MainSystemMailType { System = 0, BattleReport = 1, GuildNews = 2, Message = 3 };

/// One mail, report or message of a thread. Only its marks Read and Collect ever change.
class MailData {
public:
    enum class SystemType { None = 0, Unread = 1, EnterGroup = 2, LeaveGroup = 3, System = 4 };

    /// A line that the device makes up, as the local table would hold it.
    struct Columns {
        std::uint64_t mailID = 0, playerID = 0;
        std::string name;
        int headID = 0;
        std::string url;
        int headLevel = 0, headVIPLevel = 0;
        std::string title, content;
        EMailType type{};
        Core::DateTime sendTime;
        bool read = false, collect = false, self = false;
        SystemType dataType = SystemType::None;
        std::string param;  ///< a JSON array of texts
    };

    // `self` says that the player wrote it.
    MailData(const Wire::MailContent& mail, bool self);
    MailData(const Wire::PlayerChatContent& chat, bool self);
    explicit MailData(const Columns& columns);
    explicit MailData(std::shared_ptr<const MailExtraData::BattleReportData> data);

    std::uint64_t ID = 0;  ///< mails and the messages of threads are numbered apart
    bool IsLocal = false;  ///< made on this device: the server knows nothing of it, nor of its id
    // The other party: the receiver of what the player wrote, otherwise the sender.
    std::uint64_t PlayerID = 0;
    std::shared_ptr<const Wire::PlayerPhoto> Photo;
    std::string GuildShortName;
    std::string Name;
    // Text keys in braces, or the server's words. Windows show GetTitle and GetContent.
    std::string Title, Content;
    std::vector<std::string> ParamList;
    EMailType Type{};         ///< the notices of joining and leaving become lines of a group
    Core::DateTime SendTime;  ///< on the server's clock
    bool Read = false, Self = false, Collect = false;
    SystemType DataType = SystemType::None;

    // The report of its type, if the server sent it.
    std::shared_ptr<const Wire::MailRewardInfo> RewardInfo;
    std::shared_ptr<const MailExtraData::BattleReportData> BattleReportData;
    std::shared_ptr<const Wire::InviteGuildData> InviteGuildData;
    std::shared_ptr<const Wire::ScoutReport> ScoutReportData;
    std::shared_ptr<const Wire::ResourceTransportReport> TransportData;
    std::shared_ptr<const Wire::ResourceGatheringReport> GatheringData;
    std::shared_ptr<const Wire::AlienReport> AlienReportData;
    std::shared_ptr<const Wire::ActivityReport> ActivityReportData;
    std::shared_ptr<const Wire::CashReward> CashRewardData;
    std::shared_ptr<const Wire::WeaponReport> WeaponReportData;
    std::optional<MailExtraData::PowerTowerData> PowerTowerData;

    /// Of private and group threads, which travel apart from all other mail.
    static bool IsChatType(EMailType mailType);
    static MainSystemMailType GetMainType(EMailType mailType);
    /// All mails of such a type share one line of the mail box.
    static bool IsHeapMailType(EMailType mailType);
    static std::string GetTitleText(EMailType mailType);
    static std::string GetTitleText(MainSystemMailType mainType);

    bool IsChat() const { return IsChatType(Type); }
    /// Whether a player wrote the text, so that it is no key.
    bool IsWritten() const { return GetMainType(Type) == MainSystemMailType::Message && DataType == SystemType::None; }
    /// What an answer to a private message must carry; 0 for all others.
    std::uint64_t ReplyID() const;

    // As the player of this name reads it.
    std::string GetTitle(const std::string& name) const;
    std::string GetContent(const std::string& name) const;
    void GetContentParamList(const std::string& name, const MailExtraData::GetLanguage& getLanguage,
                             std::vector<std::string>& paramList) const;

    void ReadMail();
    void CollectMail();
    void CancelCollectMail();
    /// Below 0 when this one's id is the smaller.
    int CompareID(const MailData& mail) const;

private:
    void TakeEnvelope(const auto& record, bool self);
    void TakeReport(const Wire::MailContent& mail);
    void SetText(const std::string& content, const std::vector<std::string>& paramList);
    void MarkSystemLine(const std::string& memberName, std::uint64_t senderId, const std::string& senderName);
};
