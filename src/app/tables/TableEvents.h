#pragma once

#include <memory>
#include <string>

#include "events/bus/DeclareEvent.h"

class StringMapping;

/// The tables are loaded, so texts can be set up.
EVENT(InitLanguageEvent);

/// The checksums of the client's and the server's data were compared. The mappings may be missing.
class EventDataChecksumUpdate : public CommonUtility::EventSystem::EventBase<EventDataChecksumUpdate> {
public:
    EVENT_FIELDS(Alloc, EventDataChecksumUpdate, (bool)CheckPass, (std::string)CheckSum,
                 (std::shared_ptr<const StringMapping>)ClientMap, (std::shared_ptr<const StringMapping>)ServerMap)

    template <class = void>
    static CommonUtility::EventSystem::Counted<EventDataChecksumUpdate> Alloc(bool checkPass) {
        return Alloc(checkPass, "", nullptr, nullptr);
    }
};
