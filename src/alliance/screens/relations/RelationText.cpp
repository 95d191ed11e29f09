/*
 * Maps a relation to the keys of its name and its description, so that callers needn't know the
 * keys.
 */
#include "alliance/screens/relations/RelationText.h"

#include "protocol/messages/Alliance.h"

RelationText RelationText::Of(EGuildRelation relation) {
    using enum EGuildRelation;
    switch (relation) {
        case eNeutral:
            return {"{UI_GuildRelation_9}", "{UI_Guild_Relation15}"};
        case eFriendly:
            return {"{UI_GuildRelation_2}", "{UI_Guild_Relation16}"};
        case eHostile:
            return {"{UI_GuildRelation_3}", "{UI_Guild_Relation18}"};
        case eAlliance:
            return {"{UI_GuildRelation_1}", "{UI_Guild_Relation17}"};
        // Callers test for an empty name and then leave their texts unchanged.
        default:
            return {};
    }
}
