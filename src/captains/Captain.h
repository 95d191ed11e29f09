#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "protocol/messages/Forward.h"

enum class ECaptainOccupation : std::int32_t;

/// One of the player's captains, or a preview of one, with the rules that follow from his values.
///
/// What needs his own row of the tables, that of his level or the level limit of his rank throws std::out_of_range
/// when it is missing.
class Captain {
public:
    /// So many unlocked skills open the slot of the fifth, which is drawn by chance.
    static constexpr int s_RandomSkillIndex = 5;
    static constexpr int MaxQuality = 5;
    /// Skills of this type serve the whole port, the others the fleet that he leads.
    static constexpr int PortSkillType = 1;

    Captain(int id, int level, int exp, int quality, int rank, int skill5, int skill5Candidate,
            ECaptainOccupation occupied);
    explicit Captain(const Wire::CaptainInfo& captainInfo);
    /// A preview of the captain at his best.
    static std::shared_ptr<Captain> GetFullCaptain(int id);

    int ID;  ///< of his row and of his medals
    int Level;
    int Exp;      ///< all since level 1
    int Quality;  ///< from 1 to 5; at any other his skills are worth nothing
    int Rank;
    int Skill5ID;         ///< 0 or less for none
    int Skill5Candidate;  ///< drawn and not taken yet; 0 for none
    ECaptainOccupation Occupation;
    bool InHeadquarter = true;  ///< false for a preview

    /// Takes the fields that are present.
    void Update(const Wire::CaptainInfo& captainInfo);

    /// Worked out once; only Update makes it follow a change.
    int Power() const;
    static int GetPowerBase(int levelCrossRank);
    bool IsUsing() const;
    /// How many ships he leads.
    int GetMaxFleetSize() const;
    static int GetMaxFleetSize(int level, int rank);

    // Experience.
    struct Progress {
        int level = 0;
        int curExp = 0;  ///< within the level
        int maxExp = 0;  ///< what the level takes

        friend bool operator==(const Progress&, const Progress&) = default;
    };
    int CurExp() const;
    int MaxExp() const;
    /// How much of the level lies behind him, from 0 to 1.
    float ExpShare() const;
    /// Where more experience would take him. At the limit of his rank he stops one short of the next level.
    Progress CalculateExp(int addExp) const;
    static Progress CalculateCaptainExp(int curLevel, int exp, int rank, int addExp);
    /// He takes no more at this rank.
    bool IsMaxExp() const;
    int LevelLimit() const;
    bool IsLevelLimit() const;

    // Quality.
    bool IsMaxQuality() const { return Quality == MaxQuality; }
    /// A text key.
    std::string QualityString() const;
    static std::string CaptainQualityString(int quality);
    /// The medals that the next quality costs; a captain who is not hired counts as of quality 0.
    int UpgradeMedalAmount() const;
    static int GetUpgradeMedalAmount(int quality);

    // Rank.
    bool IsMaxRank() const;
    /// Pairs of an item id and its amount, in the order of the table.
    using ItemAmounts = std::vector<std::pair<int, int>>;
    /// What the next promotion costs; nothing at the last rank.
    std::optional<ItemAmounts> GetRankUpItemDict() const;
    /// True also at the last rank.
    bool IsRankUpItemEnough(const std::function<int(int itemId)>& getItemAmount) const;

    // Skills: the fixed ones that his rank has unlocked, then the fifth.
    std::vector<int> GetSkillList(bool includeType1) const;
    std::vector<int> GetSkillAbilityList(bool includeType1) const;
    /// His rank has opened the fifth slot.
    bool IsOverSkillRank() const;

private:
    mutable int _power = 0;  ///< 0 until it is worked out
};
