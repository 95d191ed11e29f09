/*
 * Turns a message into a queue entry and tells when it may play. A string table text becomes a key
 * with parameters that plays once and, at priority 0, ahead of plain texts. A plain text has
 * priority 1 and repeats within its time window if it has a period.
 */
#include "ui/text/MarqueeMessageRequest.h"

#include "core/text/AsWritten.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"

using Wire::ScrollingText;

MarqueeMessageRequest::MarqueeMessageRequest(const ScrollingText& text) {
    if (text.type == ScrollingText::Type::STRING_TABLE && text.strngTable) {
        SerialId = NextSerialId();
        PlayOneTime = true;
        Content = text.strngTable->key;
        for (const std::string& parameter : text.strngTable->parameters)
            Parameters.push_back(Core::AsWritten(parameter, Core::KeyMarks));  // it may be a player's name
    } else if (text.type == ScrollingText::Type::PLAIN_TEXT && text.plainText) {
        const ScrollingText::PlainTextType& plainText = *text.plainText;
        SerialId = NextSerialId();
        Id = plainText.textId;
        Priority = 1;
        // Without a period of at least 1 the text plays once, and IsPlayable then ignores its time
        // window.
        PlayOneTime = plainText.period < 1;
        Content = plainText.content;
        _beginTimeOffset = plainText.startTimeOffset;
        _endTimeOffset = plainText.endTimeOffset;
        _period = plainText.period;
    }
}

bool MarqueeMessageRequest::IsPlayable(std::int32_t now) const {
    HOTFIX(IsPlayable, now);
    // With a window from 100 to 200, a period of 30 and the last play at 110, it may play from 141
    // to 199. The sum is widened so that it cannot overflow.
    return PlayOneTime ||
           (_beginTimeOffset <= now && now < _endTimeOffset && std::int64_t(_lastPlayTime) + _period < now);
}

std::int32_t MarqueeMessageRequest::NextSerialId() {
    struct LastSerialId {
        std::int32_t value = 0;
    };
    return ++Engine::Service<LastSerialId>().value;
}
