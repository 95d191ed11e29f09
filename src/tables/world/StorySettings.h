#pragma once

#include <queue>
#include <string>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// A line of a story.
class StoryLogSetting : public Tavrin::Table::TableRowParser {
public:
    int Id = 0;
    int StoryId = 0;    ///< story the line belongs to
    int Side = 0;       ///< where the speaker stands: 0 left, 1 right; any other value leaves both figures as they are
    int SpeakerId = 0;  ///< StoryRole id of the speaker
    std::string Content;  ///< text key of the line's text
    int CameraEvent = 0;  ///< not 0: the battle camera moves to the story's next spotlight point
};

class StoryLogSettings : public Table<StoryLogSettings, StoryLogSetting> {
public:
    StoryLogSettings();

    // The lines are grouped by story at the first use.
    /// Appends the lines of a story in table order.
    static void GetLogByGroupId(int gid, std::queue<const StoryLogSetting*>& queue);
    static bool HasStory(int gid) { return FindStory(gid) != nullptr; }

private:
    static RowList<StoryLogSetting> FindStory(int gid);

    Kept<RowGroups<StoryLogSetting>> _byStory;
};

/// A speaker of the stories.
class StoryRoleSetting : public Tavrin::Table::TableRowParser {
public:
    int Id = 0;
    std::string RoleName;    ///< text key of the role's name, shown as the speaker's name
    int RolePortraitID = 0;  ///< IconResources id of the role's portrait icon
    std::string RolePic;     ///< resource name of the role's animated figure
    std::string RoleInfo;    ///< text key of the role's description on the role selection window
    int Gender = 0;          ///< the voice: 1 male, any other value female
};

class StoryRoleSettings : public Table<StoryRoleSettings, StoryRoleSetting> {
public:
    StoryRoleSettings();
};

/// When a cut-scene shows in battle.
class CutsceneIndexSetting : public Tavrin::Table::TableRowParser {
public:
    int CutsceneIndexID = 0;
    int CutsceneResources = 0;  ///< CutsceneResources id of the cut-scene to show
    int ShipID = 0;             ///< Ship id of the ship whose attack shows the cut-scene
    int WeaponCount = 0;
    int PartID = 0;         ///< weapon part id (PartBase table) that the ship must carry for the row to apply
    float DelaySecond = 0;  ///< delay in seconds handed to the cut-scene player together with the chosen cut-scene
};

class CutsceneIndexSettings : public Table<CutsceneIndexSettings, CutsceneIndexSetting> {
public:
    CutsceneIndexSettings();
};

/// The asset of a cut-scene.
class CutsceneResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Path;  ///< resource path of the cut-scene
};

class CutsceneResourcesSettings : public Table<CutsceneResourcesSettings, CutsceneResourcesSetting> {
public:
    CutsceneResourcesSettings();
};

}  // namespace TableManager
