/*
 * Turns the robots' configuration into JSON text and back. Both directions walk the same
 * macro-made list of keys, so a field that is missing from the list is neither saved nor loaded.
 */
#include "tools/robots/core/RobotConfig.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace {

/// Calls `visit` with each key and its field.
template <class Config, class Visit>
void ForEachKey(Config& config, Visit visit) {
// The key is the field's own name: ROBOT_KEY(port) becomes visit("port", config.port). Renaming a
// field therefore changes the saved format.
#define ROBOT_KEY(key) visit(#key, config.key);
    ROBOT_KEY(ip)
    ROBOT_KEY(port)
    ROBOT_KEY(intervalCreateTime)
    ROBOT_KEY(perInterval)
    ROBOT_KEY(totalCount)
    ROBOT_KEY(startAccount)
    ROBOT_KEY(jumpIndex)
#define ROBOT_HIDDEN_SWITCH(key, Property) ROBOT_KEY(key)
#define ROBOT_SWITCH(key, Property, toggle) ROBOT_KEY(key)
#include "tools/robots/core/RobotSwitches.def"
    ROBOT_KEY(joinTargetGuild)
    ROBOT_KEY(shipProduceTargetID)
    ROBOT_KEY(shipCheckValue)
    ROBOT_KEY(shipAutoAddID)
    ROBOT_KEY(shipAutoAddCount)
    ROBOT_KEY(goldCheckValue)
    ROBOT_KEY(goldAutoAddValue)
    ROBOT_KEY(autoWriteLog)
    ROBOT_KEY(logFilePrefix)
#undef ROBOT_KEY
}

}  // namespace

RobotConfig RobotConfig::FromJson(std::string_view text) {
    // With exceptions off, broken text gives a discarded value, which is no object either, so it
    // fails the same check as "[1]".
    const auto json = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!json.is_object()) throw std::invalid_argument("The robots' configuration is no JSON object");
    RobotConfig config;
    ForEachKey(config, [&json](const char* key, auto& field) {
        try {
            if (json.contains(key)) json[key].get_to(field);
        } catch (const nlohmann::ordered_json::exception&) {
            throw std::invalid_argument(std::string("The robots' configuration has the wrong kind of value for ") +
                                        key);
        }
    });
    return config;
}

std::string RobotConfig::ToJson() const {
    nlohmann::ordered_json json;
    ForEachKey(*this, [&json](const char* key, const auto& field) { json[key] = field; });
    // Invalid UTF-8 in a string is written as the replacement character; the default handler would
    // throw.
    return json.dump(2, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}
