#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "protocol/codec/Schema.h"
#include "protocol/codec/Text.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "tables/ContentTables.h"

namespace Social {

/// `Parsed<Wire::PartInfo>("id: 3 quality: 2")`
template <class Record>
std::shared_ptr<Record> Parsed(const std::string& fields) {
    return std::static_pointer_cast<Record>(
        Protocol::FromText(std::string(Record::Schema.ShortName()) + " {\n" + fields + "\n}"));
}

/// What `read` tells of each entry of a list of pointers.
auto Each(const auto& list, auto read) {
    std::vector<std::remove_cvref_t<decltype(std::invoke(read, *list.front()))>> values;
    for (const auto& entry : list) values.push_back(std::invoke(read, *entry));
    return values;
}

/// The game's tables, and a clock that knows the server's time.
class RecordTest : public testing::Test {
protected:
    RecordTest() {
        Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1000, 0, false);
    }

    /// The text itself, so that a test sees that it was looked up.
    static std::string Looked(const std::string& key) { return "<" + key + ">"; }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

}  // namespace Social
