#pragma once

#include <memory>

#include "tools/robots/core/RobotModule.h"

class ChatRelatedContent;

/// Writes to a neighbour or to the alliance, once in five seconds of all robots. Of the panel's switches the first that
/// is on decides: single mail, group mail (which sends nothing), alliance mail.
class AutoMailModule final : public RobotModule<AutoMailModule> {
public:
    AutoMailModule() : RobotModule("", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool SendSingleMail();
    bool SendGuildMail();

    RobotGate _mailTimer;
};

/// Says the next of the robots' lines; once those are used up, some letters, its place or a ship.
class AutoChatModule final : public RobotModule<AutoChatModule> {
public:
    AutoChatModule() : RobotModule("", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    std::shared_ptr<ChatRelatedContent> RandomPosition();
    std::shared_ptr<ChatRelatedContent> RandomShip();

    RobotGate _chatTimer;
};
