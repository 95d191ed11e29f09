/*
 * Cuts text into words and builds the event that carries the answer to a command.
 */
#include "app/commands/PmCmdEvent.h"

std::vector<std::string> SplitAtBlanks(std::string_view line) {
    // Begins with one empty word, so "a  b" with two blanks gives "a", "" and "b".
    std::vector<std::string> words(1);
    for (const char letter : line) {
        if (letter == ' ')
            words.emplace_back();
        else
            words.back() += letter;
    }
    return words;
}

CommonUtility::EventSystem::Counted<PmCmdEvent> PmCmdEvent::Allocate(std::string echo, std::string callback,
                                                                     int result) {
    auto event = EventBase::Allocate();
    event->result = result;
    // Must come before the move below, which takes the text out of callback.
    event->param = SplitAtBlanks(callback);
    event->strCallback = std::move(callback);
    event->strEcho = std::move(echo);
    return event;
}
