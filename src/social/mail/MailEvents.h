#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"

class MailData;
class MailGroupInfo;

// What windows ask of the mail subsystem. The mail box changes at once, and stays so when the server refuses.

EVENT(MailReadGroupEvent, (std::shared_ptr<MailGroupInfo>)MailGroup);
EVENT(MailReadGroupListEvent, (std::vector<std::shared_ptr<MailGroupInfo>>)GroupInfoList);

/// What comes to these groups later is collected too.
EVENT(MailCollectGroupListEvent, (std::vector<std::shared_ptr<MailGroupInfo>>)GroupInfoList);
EVENT(MailCancelCollectGroupEvent, (std::vector<std::shared_ptr<MailGroupInfo>>)GroupInfoList);

/// Collected groups stay.
EVENT(MailDeleteGroupListEvent, (std::vector<std::shared_ptr<MailGroupInfo>>)GroupInfoList);
EVENT(MailDeleteEvent, (std::shared_ptr<MailData>)Data);

EVENT(MailInviteGroupEvent, (std::string)GroupID, (std::vector<std::string>)PlayerNames);
EVENT(MailLeaveGroupEvent, (std::string)GroupID);

/// Writes into a thread. The message shows once the server tells of it.
EVENT(MailSendMessageEvent, (std::shared_ptr<MailGroupInfo>)GroupInfo, (std::string)Message);

// What it tells them.

/// A step of the loading after a connection is done.
EVENT(MailReconnectEvent);

/// A single new record has come to this group.
EVENT(MailNotifyEvent, (std::shared_ptr<MailGroupInfo>)GroupInfo);

/// The server made this thread for the player's first message to a group, which he wrote in that place.
EVENT(MailNewGroupEvent, (std::shared_ptr<MailGroupInfo>)GroupInfo, (std::string)Place);

/// Members entered or left the thread.
EVENT(MailGroupMemberEvent, (std::string)GroupID);

EVENT(MailReadNotifyEvent);
EVENT(MailCollectNotifyEvent);
EVENT(MailDeleteNotifyEvent);

/// A developer wants battle reports to show their ids.
EVENT(BattleReportIDEvent);
