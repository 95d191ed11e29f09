#pragma once

#include <memory>
#include <string>

class ActiviyScoreInfo;
class CofferInfo;

/// A score with a chest for each of its levels, as the panel of chests reads it.
class ILevelCofferHandler {
public:
    virtual ~ILevelCofferHandler() = default;

    virtual int Id() const = 0;
    // The title and the description of a chest, with keys in braces.
    virtual std::string CofferName() const = 0;
    virtual std::string CofferInfo() const = 0;
    virtual std::shared_ptr<ActiviyScoreInfo> ScoreInfo() const = 0;
    /// Throws std::out_of_range for a level without one.
    virtual ::CofferInfo& GetCofferByIndex(int index) = 0;
};
