#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/types/EnumNames.h"
#include "tables/RowGroups.h"
#include "tables/Table.h"

enum class UIName : int;

namespace TableManager {

class StoryRoleSetting;

/// A trigger of the tutorial.
class TeachSetting : public Tavrin::Table::TableRowParser {
public:
    int TeachID = 0;
    int Condition = 0;   ///< id of a group of conditions
    int SourceType = 0;  ///< the kind of trigger that starts the teach, a NewbieSourceType value
    int MainValue = 0;   ///< the trigger's main value
    int SubValue = 0;    ///< the trigger's secondary value
    int PerformId = 0;   ///< the perform to play
    int NextTeach = 0;   ///< the teach to run when this one ends
};

class TeachSettings : public Table<TeachSettings, TeachSetting> {
public:
    TeachSettings();

    using Table::Get;
    /// The teaches that a kind of trigger starts with this main value; null without any.
    static RowList<TeachSetting> Get(int sourceType, int keyId) {
        return GetInstance()._bySource.Find({sourceType, keyId});
    }
    /// Whether the player meets the conditions of a teach; false for an unknown one.
    static bool IsTeachRunable(int teachId);

private:
    void OnReload() override;

    RowGroups<TeachSetting, std::pair<int, int>> _bySource;
};

/// The kinds of steps.
NAMED_ENUM(ePerformType, None = 0, Dialogue = 1, Hint = 2, Cursor = 3, ChangeScene = 4, ShowUI = 5, InvokeBehaviour = 6,
           FinishFlag = 7, LoadResource = 8, WaitTeach = 9, CaptureClip = 10, Timer = 11, RevealBuilding = 12,
           CameraSpotLight = 13, ShowPictures = 14, Rename = 15, CloseAllUI = 16, SelectRole = 17, ExpandSchedule = 18);

/// A step of a scripted scene.
class PerformSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;                       ///< step id: perform id × 100 + step number
    int Type = 0;                     ///< the step kind, an ePerformType value
    int MainValue = 0;                ///< first parameter of the step
    int SubValue = 0;                 ///< second parameter of the step
    std::string Content;              ///< text parameter: a text key or a name
    std::string SoundEngineEventKey;  ///< name of the sound event that a dialogue step plays

    // The columns as what they stand for in some kinds of steps.
    ePerformType PerformType() const { return ePerformType(Type); }
    UIName uiName() const { return UIName(MainValue); }
    int RolePosition() const { return SubValue; }
    /// Who speaks; null for an unknown role. 101 stands for the role that the player chose.
    const TableManager::StoryRoleSetting* StoryRoleSetting() const;
};

class PerformSettings : public Table<PerformSettings, PerformSetting> {
public:
    PerformSettings();

    /// The steps of a perform, in the order in which they are played.
    static const std::vector<const PerformSetting*>& GetList(int performId);

private:
    void OnReload() override;

    RowGroups<PerformSetting> _performs;
};

/// A page of a picture story.
class PerformPictureSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;  ///< page id: picture set id × 100 + page number
    int IconResources = 0;
    std::string Title;    ///< text key of the page's title
    std::string Content;  ///< text key of the page's text
};

class PerformPictureSettings : public Table<PerformPictureSettings, PerformPictureSetting> {
public:
    PerformPictureSettings();

    /// The pages of a picture set; null for an unknown one.
    static RowList<PerformPictureSetting> GetList(int id) { return GetInstance()._sets.Find(id); }

private:
    void OnReload() override;

    RowGroups<PerformPictureSetting> _sets;
};

/// A chapter of the beginner's tasks.
class NewbieSetting : public Tavrin::Table::TableRowParser {
public:
    int NewbieID = 0;
    int RewardIndex = 0;
    std::string TitleText;  ///< text key of the chapter's title
    std::string InfoText;   ///< text key of the chapter's description
    std::string PreChapter;
    int ConditionID = 0;        ///< id of the single Condition row (a row id, not a group) that the chapter needs
    std::string ConditionText;  ///< text key of the requirement shown while that condition fails
    std::string AnimatePlay;
    int AnimateID = 0;  ///< id of the movie shown after the chapter's reward is taken
    int Link = 0;
    int SpType = 0;
    int SpCount = 0;
};

class NewbieSettings : public Table<NewbieSettings, NewbieSetting> {
public:
    NewbieSettings();
};

}  // namespace TableManager
