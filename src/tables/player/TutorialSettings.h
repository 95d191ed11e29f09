#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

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
};

/// A step of a scripted scene.
class PerformSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;                       ///< step id: perform id × 100 + step number
    int Type = 0;                     ///< the step kind, an ePerformType value
    int MainValue = 0;                ///< first parameter of the step
    int SubValue = 0;                 ///< second parameter of the step
    std::string Content;              ///< text parameter: a text key or a name
    std::string SoundEngineEventKey;  ///< name of the sound event that a dialogue step plays
};

class PerformSettings : public Table<PerformSettings, PerformSetting> {
public:
    PerformSettings();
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
