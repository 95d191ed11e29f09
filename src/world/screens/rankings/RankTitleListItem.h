#pragma once

#include "engine/template/Field.h"

class ColorSwitcher;
class LanguageSwitcher;

/// Places that win the same reward.
struct RankBracket {
    int PreviousRank = 0;  ///< the last place of the bracket before; 0 for the first bracket
    int Rank = 0;          ///< the last place
};

/// The heading over what a bracket of places wins.
class RankTitleListItem : public Engine::Component {
public:
    struct RankRangeToColor : Engine::Record {
        Engine::Field<int> StartRank{this, "StartRank"};
        Engine::Field<int> EndRank{this, "EndRank"};

        bool IsRange(int rank) const { return StartRank <= rank && rank <= EndRank; }
    };

    Engine::Field<LanguageSwitcher> RankText{this, "RankText"};
    Engine::Field<ColorSwitcher> Foreground{this, "Foreground"};
    Engine::Field<ColorSwitcher> Background{this, "Background", Engine::Unset::StaysEmpty};
    /// Their indexes are the keys of the colours; the first that fits counts.
    Engine::FieldList<RankRangeToColor> RankRangeSetting{this, "RankRangeSetting"};

    void SetData(const RankBracket& rewardListItemInfo);
};
