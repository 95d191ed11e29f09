/*
 * Measures how the mail box takes in 20,000 mails, either 20 to a message or one by one.
 * ReceiveMails holds the common setup and the check, and gets the way of delivery as a function
 * pointer. Each pass starts with a new model, lets the client hear the messages, runs the queued
 * events and then lists four tabs.
 */
#include <benchmark/benchmark.h>

#include "protocol/messages/Mail.h"
#include "social/mail/MailSystem.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

struct Reader : HomeClient {
    void TestBody() override {}
    using HomeClient::Hear, HomeClient::LogIn;
};

/// Battle reports, system mails, a stack and the alliance's thread in turn, one a second.
std::vector<std::shared_ptr<Wire::MailContent>> TwentyThousandMails() {
    using enum EMailType;
    // One report with two sides of four ships hangs on every mail, whatever its type. All share
    // the same object, so a change made through one mail would show in the others.
    const auto report = std::make_shared<Wire::BattleReport>();
    for (int camp = 0; camp < 2; ++camp) {
        Wire::BattleReportDetail& side = AddTo(report->battleReportDetail);
        side.campType = camp;
        for (const int shipId : {101, 201, 301, 401}) AddTo(side.fleetDetail).shipId = shipId;
    }
    std::vector<std::shared_ptr<Wire::MailContent>> mails;
    for (unsigned id = 1; id <= 20'000; ++id) {
        Wire::MailContent& mail = AddTo(mails);
        mail.u64MailId = id;
        mail.n32SendOffsetTime = int(id);
        // Ids start at 1, so mail 1 takes the second entry, eMailType_System, and mail 4 the
        // first, eMailType_NPCBattleReport. Each type gets 5,000 mails.
        mail.nMailType =
            std::array{eMailType_NPCBattleReport, eMailType_System, eMailType_ResourceReport, eMailType_Guild}[id % 4];
        mail.battleReport = report;
    }
    return mails;
}

/// Until the mail box has listed its tabs.
void ReceiveMails(benchmark::State& state,
                  void (*deliver)(Reader&, std::span<const std::shared_ptr<Wire::MailContent>>)) {
    const auto mails = TwentyThousandMails();
    Reader reader;
    reader.LogIn();
    MailModel& model = GetSubsystem<MailSystem>()->MailModelInst();
    for (auto _ : state) {
        // Assigns through the reference, so the system keeps its model object and only the content
        // is replaced. Otherwise the mails of the last pass would still be there, and the same ids
        // would arrive again.
        model = MailModel(0);
        deliver(reader, mails);
        CommonUtility::EventSystem::EventSystem::Instance().ExecuteProcess();
        MailModel::Groups groups;
        for (int tab = 0; tab < 4; ++tab) model.GetMailGroupListByIndex(MainSystemMailType(tab), groups);
        // Nothing here reads a mail, so all 20,000 must still count as unread.
        if (model.GetUnreadCount() != std::ssize(mails)) state.SkipWithError("mails were lost");
    }
}

void InBatches(Reader& reader, std::span<const std::shared_ptr<Wire::MailContent>> mails) {
    Wire::MSG_GS2CL_MAIL_GET_DETAIL_RESPONSE batch;
    batch.nResult = EErrorCode::eEC_Success;
    // Cuts 20 mails off the front until none is left, 1,000 messages in all. The number of mails
    // must be a multiple of 20, because a shorter rest would be read past its end.
    for (; !mails.empty(); mails = mails.subspan(20)) {
        batch.mails.assign(mails.begin(), mails.begin() + 20);
        reader.Hear(batch);
    }
}
BENCHMARK_CAPTURE(ReceiveMails, TwentyThousandInBatches, &InBatches)->Unit(benchmark::kMillisecond);

// The same notice serves for each mail with only its pointer replaced, so the client hears 20,000
// messages instead of 1,000.
void OneByOne(Reader& reader, std::span<const std::shared_ptr<Wire::MailContent>> mails) {
    Wire::MSG_GS2CL_MAIL_NEW_NOTIFY notice;
    notice.nResult = EErrorCode::eEC_Success;
    for (const auto& mail : mails) {
        notice.mail = mail;
        reader.Hear(notice);
    }
}
BENCHMARK_CAPTURE(ReceiveMails, TwentyThousandOneByOne, &OneByOne)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
