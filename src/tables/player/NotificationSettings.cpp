#include "tables/player/NotificationSettings.h"

#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

NotificationSettings::NotificationSettings()
    : Table("Notification.bytes", {{"NotificationID", &Row::NotificationID},
                                   {"Icon", &Row::Icon, IconResourcesSettings::Has},
                                   {"Title", &Row::Title, TextKey},
                                   {"Info", &Row::Info, TextKey},
                                   {"Pic", &Row::Pic, IconResourcesSettings::Has},
                                   {"merge", &Row::merge}}) {}

LoadingTipsSettings::LoadingTipsSettings()
    : Table("LoadingTips.bytes", {{"ID", &Row::ID}, {"Tipsinfo", &Row::Tipsinfo, TextKey}, {"IsOpen", &Row::IsOpen}}) {}

PatchViewBGSettings::PatchViewBGSettings()
    : Table("PatchViewBG.bytes",
            {{"ID", &Row::ID}, {"IconID", &Row::IconID, IconResourcesSettings::Has}, {"Use", &Row::Use}}) {}

Md5FileConfigSettings::Md5FileConfigSettings()
    : Table("Md5FileConfig.bytes", {{"ID", &Row::ID},
                                    {"Filename", &Row::Filename},
                                    {"ServerPath", &Row::ServerPath},
                                    {"ClientPath", &Row::ClientPath}}) {}

}  // namespace TableManager
