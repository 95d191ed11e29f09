/*
 * Loads the notifications, loading tips, patch screen backgrounds and file locations.
 * Notifications are also exported as one JSON text. The open tips are shuffled on each reload and
 * then handed out in turn, with the position kept in the table's single instance.
 */
#include "tables/player/NotificationSettings.h"

#include <nlohmann/json.hpp>
#include <random>

#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

NotificationSettings::NotificationSettings()
    : Table("Notification.bytes", {{"NotificationID", &Row::NotificationID},
                                   {"Icon", &Row::Icon, IconResourcesSettings::Has},
                                   {"Title", &Row::Title, TextKey},
                                   {"Info", &Row::Info, TextKey},
                                   {"Pic", &Row::Pic, IconResourcesSettings::Has},
                                   {"merge", &Row::merge}}) {}

const IconResourcesSetting* NotificationSetting::IconSetting() const {
    return _iconSetting.Find(IconResourcesSettings::Get, Icon);
}

const IconResourcesSetting* NotificationSetting::PictureSetting() const {
    return _pictureSetting.Find(IconResourcesSettings::Get, Pic);
}

std::string NotificationSettings::ConvertAllToJSONString() {
    using Json = nlohmann::ordered_json;
    // Starting from an array makes a table without rows export "list":[] instead of null.
    Json list = Json::array();
    for (const Row& row : GetAll())
        list.push_back({{"notificationId", row.NotificationID},
                        {"icon", row.Icon},
                        {"title", row.Title},
                        {"info", row.Info},
                        {"pic", row.Pic},
                        {"merge", row.merge}});
    // The text is compact and keeps non-ASCII characters as they are. Invalid UTF-8 in a title or
    // info is replaced, where the default handler would throw and lose the whole export.
    return Json{{"list", list}}.dump(-1, ' ', false, Json::error_handler_t::replace);
}

LoadingTipsSettings::LoadingTipsSettings()
    : Table("LoadingTips.bytes", {{"ID", &Row::ID}, {"Tipsinfo", &Row::Tipsinfo, TextKey}, {"IsOpen", &Row::IsOpen}}) {}

// Collects pointers to the open rows, so the old ones must go first. The position is not reset
// here; GetRandomTips brings it back into range if fewer tips remain.
void LoadingTipsSettings::OnReload() {
    _tips.clear();
    for (const Row& row : GetAll())
        if (row.IsOpen) _tips.push_back(&row);
    // Each tip changes places with any but the last one.
    std::mt19937 random{std::random_device()()};
    // The upper bound is inclusive: five tips give places 0 to 3. Raising the size to at least 2
    // keeps the unsigned subtraction from wrapping around with no tip or a single one.
    std::uniform_int_distribution<std::size_t> place(0, std::max<std::size_t>(_tips.size(), 2) - 2);
    for (const Row*& tip : _tips) std::swap(tip, _tips[place(random)]);
}

// Walks through the shuffled list, so no row comes twice before the list ends. With three tips the
// calls return places 0, 1 and 2, then the position 3 is set back to 0.
std::string LoadingTipsSettings::GetRandomTips() {
    LoadingTipsSettings& table = GetInstance();
    if (table._tips.empty()) return {};
    if (table._index >= table._tips.size()) table._index = 0;
    return table._tips[table._index++]->Tipsinfo;
}

PatchViewBGSettings::PatchViewBGSettings()
    : Table("PatchViewBG.bytes",
            {{"ID", &Row::ID}, {"IconID", &Row::IconID, IconResourcesSettings::Has}, {"Use", &Row::Use}}) {}

const IconResourcesSetting* PatchViewBGSetting::IconResouce() const {
    return _iconSetting.Find(IconResourcesSettings::Get, IconID);
}

Md5FileConfigSettings::Md5FileConfigSettings()
    : Table("Md5FileConfig.bytes", {{"ID", &Row::ID},
                                    {"Filename", &Row::Filename},
                                    {"ServerPath", &Row::ServerPath},
                                    {"ClientPath", &Row::ClientPath}}) {}

}  // namespace TableManager
