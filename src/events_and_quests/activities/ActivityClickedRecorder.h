#pragma once

#include <vector>

/// The activities whose announcement was opened on this device, by whichever account.
class ActivityClickedRecorder {
public:
    static constexpr const char* ActivityCheckKey = "ACTIVITY_CHECK";

    static void CheckActivity(int id);
    static bool Contains(int id);

private:
    /// A stored text that makes no sense counts as an empty record.
    static ActivityClickedRecorder Read();
    void Write() const;
    void Check(int id);
    bool IsContains(int id) const;

    std::vector<int> CheckList;
};
