/*
 * Stages the chat window, with world chat or a group thread, and the window that invites members
 * to a group. OpenWorld puts lines into the ChatSystem's own model before opening, whereas
 * OpenThread builds a mail group by hand and hands it over. Both return the settled window so that
 * a sample can press something in it. Samples that need fellow members log in with Admit.
 */
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "samples/Sample.h"
#include "services/time/TimeManager.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/chat/ChatSystem.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/MailInfo.h"
#include "social/screens/chat/ChatUI.h"
#include "social/screens/chat/MailGroupInviteUI.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Samples {

namespace {

// One line of chat to be turned into ChatData. The minutes are its age, not a time of day, and the
// type needs naming only for the player's own lines and system lines.
struct Spoken {
    const char *alliance, *name, *text;
    int minutes;
    ChatData::ChatDataType type = ChatData::ChatDataType::Other;
};

std::shared_ptr<ChatData> LineOf(const Spoken& spoken) {
    const auto chat = std::make_shared<Wire::ChatContent>();
    chat->strPlayerName = spoken.name;
    chat->strSenderGShortName = spoken.alliance;
    // Keeps the head between 1 and 4, derived from the age: 12 minutes give 1, 11 give 4 and 5
    // give 2.
    chat->nHeadId = spoken.minutes % 4 + 1;
    chat->strContent = spoken.text;
    auto line = std::make_shared<ChatData>(*chat, 0);
    line->DataType = spoken.type;
    // The age is subtracted from the server's clock, so a line stays equally old whenever the
    // sample runs.
    line->Time = Utility::Time::TimeManager::Instance()->ServerDateTime().AddMinutes(-spoken.minutes);
    return line;
}

void FillWorld(ChatModel& model) {
    using enum ChatData::ChatDataType;
    // Added oldest first, with ages falling from 12 to 4 minutes. The player's own lines and the
    // system line carry no name or alliance.
    for (const Spoken& spoken : {
             Spoken{"FOX", "Mab", "Anybody selling ore? I pay in uranium.", 12},
             Spoken{"", "", "How much uranium?", 11, Self},
             Spoken{"FOX", "Mab", "Enough to glow in the dark. ;-)", 11},
             Spoken{"", "", "The wonder in the north may be attacked from 20:00 UTC on.", 8, System},
             Spoken{"TAR", "Barnacle Bill", "<color=#94C1FF>[Place]</color>Pirates Lv. 12 K:7 X:412 Y:96", 5},
             Spoken{"TAR", "Barnacle Bill", "<quad name=🐙 size=25 width=1 />", 5},
             Spoken{"", "", "On my way with 6,000 ships.", 4, Self},
         })
        model.AddWorldChat(LineOf(spoken));
}

// Without a link, RelatedContent stays a null pointer. The model must be filled before it goes
// into the init data and the window opens.
ChatUI& OpenWorld(Stage& stage, const std::shared_ptr<ChatRelatedContent>& link = {}) {
    stage.LogIn();
    ChatModel& model = GetSubsystem<ChatSystem>()->ChatModelInst();
    FillWorld(model);
    const auto data = std::make_shared<ChatUIInitData>(ChatUIType::World, model);
    data->IsScale = true;
    data->RelatedContent = link;
    auto& window = stage.Open<ChatUI>(UIName::ChatUI, data);
    stage.Settle();
    return window;
}

void Admit(Standin::Player& player) {
    // Joins the player to the alliance of the first native of the kingdom. The list must not be
    // empty and that native must have an alliance, as both results are used unchecked.
    Standin::AdmitToAlliance(*Standin::AllianceOf(*Standin::Kingdom::Of(player).Natives().front()), player);
}

ChatUI& OpenThread(Stage& stage) {
    stage.LogIn(&Admit);
    const auto group =
        std::make_shared<MailGroupInfo>("7", "", EMailType::eMailType_Group, 0, MailGroupInfo::Names{"Ann", "Bob"});
    // Incremented before use, so the mails get ids 1, 2 and 3, sent by Bob, Ann and Bob.
    std::uint64_t id = 0;
    for (const char* const text : {"Who guards the gate tonight?", "I do, until midnight.", "Then I take the rest."}) {
        Wire::PlayerChatContent chat;
        chat.u64PlayerChatId = ++id;
        chat.nPlayerChatType = EMailType::eMailType_Group;
        chat.strSenderName = id == 2 ? "Ann" : "Bob";
        chat.strContent = text;
        chat.nHeadId = 2;
        // The comparison becomes a number: 1 for the first two mails and 0 for the third, which
        // leaves only the last without a read time.
        chat.n32ReadOffsetTime = id < 3;
        // The MailInfo is a temporary that turns the message into Data; only that Data goes to the
        // group.
        group->AddMail(MailInfo("Ann", chat).Data);
    }
    auto& window = stage.Open<ChatUI>(UIName::ChatUI, std::make_shared<ChatUIInitData>(group));
    stage.Settle();
    return window;
}

}  // namespace

WINDOW_SAMPLE(ChatUI, world) {
    OpenWorld(stage);
}

WINDOW_SAMPLE(ChatUI, half) {
    // The flag is static and so outlives this sample. It must be false before the window opens and
    // true again afterwards, or later samples would open their chat at the other size.
    ChatSystem::s_chatScaleMax = false;
    OpenWorld(stage);
    ChatSystem::s_chatScaleMax = true;
}

WINDOW_SAMPLE(ChatUI, emoji) {
    OpenWorld(stage).OnEmojiUI();
}

WINDOW_SAMPLE(ChatUI, link) {
    // The callback answers "[Place]" to whatever key it is asked for. The position 7, 412, 96 is
    // the one that Barnacle Bill's line in FillWorld spells out.
    const auto link = std::make_shared<ChatRelatedContent>([](const std::string&) { return "[Place]"; });
    link->SetPositionContent("Ore field", 7, 412, 96, 1);
    OpenWorld(stage, link);
}

WINDOW_SAMPLE(ChatUI, thread) {
    OpenThread(stage);
}

WINDOW_SAMPLE(ChatUI, tools) {
    OpenThread(stage).OnClickInvite();
}

WINDOW_SAMPLE(MailGroupInviteUI, members) {
    stage.LogIn(&Admit);
    const auto& members = GetSubsystem<GuildSystem>()->GuildInfo()->MembersInfo().MemberList;
    MailGroupInviteUI::Names inGroup;
    // Takes the first two names in list order, or fewer if the alliance is smaller, so the rest of
    // the members are not yet in the group.
    for (const auto& member : members)
        if (inGroup.size() < 2) inGroup.push_back(member->playerName);
    stage.Open(UIName::MailGroupInviteUI,
               std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>("7", inGroup, false));
}

WINDOW_SAMPLE(MailGroupInviteUI, beginning) {
    // An empty group id and no list of names stand for a group that does not exist yet, unlike
    // group "7" in the sample above.
    stage.LogIn(&Admit);
    stage
        .Open<MailGroupInviteUI>(UIName::MailGroupInviteUI,
                                 std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>("", std::nullopt, true))
        .OnSelectAllClick();
}

}  // namespace Samples
