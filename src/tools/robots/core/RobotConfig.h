#pragma once

#include <string>
#include <string_view>

/// Which behaviours robots have.
class RobotSwitches {
public:
#define ROBOT_HIDDEN_SWITCH(key, Property) \
    bool key = false;                      \
    bool Property() const {                \
        return key;                        \
    }                                      \
    void Set##Property(bool isOn) {        \
        key = isOn;                        \
    }
#define ROBOT_SWITCH(key, Property, toggle) ROBOT_HIDDEN_SWITCH(key, Property)
#include "tools/robots/core/RobotSwitches.def"

    /// Of the alliance that they join; empty for any.
    std::string joinTargetGuild;
};

/// Where a batch of robots logs in, how many they are, and how fast they come.
struct RobotLoginSetting {
    std::string ip, port;
    /// So many logins are spread over so many seconds.
    float intervalCreateTime = 0;
    int perInterval = 0;
    int totalCount = 0;
    int startAccount = 0, jumpIndex = 0;  ///< the first account, and the step to the next
};

/// The saved configuration of a run of robots. The keys of its JSON text are the names of the fields.
struct RobotConfig : RobotLoginSetting, RobotSwitches {
    // These travel with it, but the panel keeps its own.
    int shipProduceTargetID = 0;
    int shipCheckValue = 0, shipAutoAddID = 0, shipAutoAddCount = 0;
    int goldCheckValue = 0, goldAutoAddValue = 0;
    bool autoWriteLog = true;
    std::string logFilePrefix;

    /// What the text lacks stays as in a new record, and unknown keys are passed over. Throws std::invalid_argument for
    /// a text that is no JSON object and for a value of the wrong kind.
    static RobotConfig FromJson(std::string_view text);
    std::string ToJson() const;
};
