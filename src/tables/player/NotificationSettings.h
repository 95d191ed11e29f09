#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A notification of the device.
class NotificationSetting : public Tavrin::Table::TableRowParser {
public:
    int NotificationID = 0;
    int Icon = 0;       ///< IconResources id
    std::string Title;  ///< text key of the notification's title
    std::string Info;   ///< text key of the notification's text (filled with the notification's values when shown)
    int Pic = 0;        ///< IconResources id
    int merge = 0;      ///< passed on unchanged in the exported JSON
};

class NotificationSettings : public Table<NotificationSettings, NotificationSetting> {
public:
    NotificationSettings();
};

/// A tip of the loading screen.
class LoadingTipsSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Tipsinfo;  ///< text key of the tip's text
    bool IsOpen = false;   ///< whether the tip is shown
};

class LoadingTipsSettings : public Table<LoadingTipsSettings, LoadingTipsSetting> {
public:
    LoadingTipsSettings();
};

/// A background of the patch screen.
class PatchViewBGSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int IconID = 0;    ///< IconResources id
    bool Use = false;  ///< whether the picture takes part in the patch screen's random choice
};

class PatchViewBGSettings : public Table<PatchViewBGSettings, PatchViewBGSetting> {
public:
    PatchViewBGSettings();
};

/// A data file with its places on server and client.
class Md5FileConfigSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string Filename;
    std::string ServerPath;  ///< the file's path on the server
    std::string ClientPath;  ///< the file's path on the client
};

class Md5FileConfigSettings : public Table<Md5FileConfigSettings, Md5FileConfigSetting> {
public:
    Md5FileConfigSettings();
};

}  // namespace TableManager
