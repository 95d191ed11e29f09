#pragma once

namespace AISystem {

/// The minds of ships that fight only to be looked at. There are none yet.
class ShiAIManager {
public:
    /// Null while no such ship was made.
    static const ShiAIManager* Instance() { return nullptr; }

    /// How many minds ran in the last frame.
    int CurrentUpdateCount() const { return 0; }
};

}  // namespace AISystem
