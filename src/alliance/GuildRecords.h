#pragma once

// What others ask about the player's alliance.

/// Players who want to join.
struct MemberGroup {
    int memberCount = 0;

    int Count() const { return memberCount; }
};

/// How the alliance stands with others.
struct GuilRelation {
    int requestAlliesCount = 0;

    /// Alliances that wait for an answer to their offer.
    int GetRequestAlliesCount() const { return requestAlliesCount; }
};

struct DetailGuildInfo {
    int GuildPoint = 0;
    int GuildDiagram = 0;
    MemberGroup ApplicationList;
    GuilRelation GuildRelation;
};

/// The requests of the members for help.
struct HelpInfo {
    int helpCount = 0;

    int GetHelpCount() const { return helpCount; }
};

struct GuildGiftInfo {
    int unreceivedGiftCount = 0;
    int Level = 0;

    int GetUnreceivedGiftCount() const { return unreceivedGiftCount; }
};
