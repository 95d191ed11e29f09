#pragma once

#include <string>
#include <vector>

#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class IconResourcesSetting;

/// A notification of the device.
class NotificationSetting : public Tavrin::Table::TableRowParser {
public:
    int NotificationID = 0;
    int Icon = 0;       ///< IconResources id
    std::string Title;  ///< text key of the notification's title
    std::string Info;   ///< text key of the notification's text (filled with the notification's values when shown)
    int Pic = 0;        ///< IconResources id
    int merge = 0;      ///< passed on unchanged in the exported JSON

    const IconResourcesSetting* IconSetting() const;
    const IconResourcesSetting* PictureSetting() const;

private:
    RowReference<IconResourcesSetting> _iconSetting, _pictureSetting;
};

class NotificationSettings : public Table<NotificationSettings, NotificationSetting> {
public:
    NotificationSettings();

    /// All rows, for the platform's SDK: {"list":[{"notificationId":1,"icon":10,...},...]}
    static std::string ConvertAllToJSONString();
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

    /// The text key of the next tip, in an order that changes with each reload; empty without any. Main thread only.
    static std::string GetRandomTips();

private:
    void OnReload() override;

    std::vector<const LoadingTipsSetting*> _tips;
    std::size_t _index = 0;
};

/// A background of the patch screen.
class PatchViewBGSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int IconID = 0;    ///< IconResources id
    bool Use = false;  ///< whether the picture takes part in the patch screen's random choice

    const IconResourcesSetting* IconResouce() const;

private:
    RowReference<IconResourcesSetting> _iconSetting;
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
