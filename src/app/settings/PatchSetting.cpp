/*
 * Reads and writes the patch setting as JSON and finds entries in it. One pair of templates
 * converts each record type through its VisitFields, so nested records are converted the same way.
 * A fetched body goes through ReadSettingFromJsonText, which replaces bundleData only after the
 * whole text was converted. The lookups answer with pointers into the searched containers, which
 * hold only while those containers live and are not changed.
 */
#include "app/settings/PatchSetting.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/loop/Runtime.h"

namespace Utility {

namespace {

using Json = nlohmann::ordered_json;

// Keeps the two conversions below to types that have a static VisitFields taking a record and a
// visitor.
template <class Record>
concept ListsItsFields = requires(Record& record) {
    Record::VisitFields(record, [](const char*, auto&) {});
};

}  // namespace

template <ListsItsFields Record>
static void to_json(Json& json, const Record& record) {
    json = Json::object();
    Record::VisitFields(record, [&](const char* name, const auto& field) { json[name] = field; });
}

/// Unknown keys are passed over: newer servers may tell more.
template <ListsItsFields Record>
static void from_json(const Json& json, Record& record) {
    // Throws a Json exception when the value is not an object; ReadSettingFromJsonText catches it.
    const auto& object = json.get_ref<const Json::object_t&>();
    Record::VisitFields(record, [&](const char* name, auto& field) {
        // A missing key leaves the field as it was, which is its default in a fresh record.
        if (const auto found = object.find(name); found != object.end()) found->second.get_to(field);
    });
}

const PatchServerData::PatchUrl* PatchServerData::RunningPlatform() const {
    const auto found = std::ranges::find(platforms, ORVUtility::GetRuntimePlatform(), &PatchUrl::platform);
    return found == platforms.end() ? nullptr : &*found;
}

const PatchServerData* FindServer(std::span<const PatchServerData> servers, RemoteServerType type) {
    const auto found = std::ranges::find(servers, type, &PatchServerData::serverType);
    return found == servers.end() ? nullptr : &*found;
}

const PatchConfiguration* PatchBundle::GetPatchConfig(std::string_view version,
                                                      ORVUtility::RuntimePlatform platform) const {
    // Versions are compared as text, so "1.2" does not find "1.2.0".
    const auto found = std::ranges::find_if(Bundles, [&](const PatchConfiguration& configuration) {
        return configuration.version == version && configuration.platform == platform;
    });
    return found == Bundles.end() ? nullptr : &*found;
}

void PatchSetting::UpdatePatchSettingFromWeb(const std::string& url,
                                             Engine::Callback<void(const std::shared_ptr<PatchSetting>&)> onCompleted) {
    const auto transfer = Engine::Service<Engine::Web>().Send({.url = url, .timeout = timeout});
    // The callback holds the setting until the answer is there. shared_from_this needs a
    // shared_ptr that already owns this setting, and throws std::bad_weak_ptr otherwise.
    transfer->onDone = Engine::Callback<void(Engine::WebTransfer&)>::Unowned(
        [self = shared_from_this(), onCompleted = std::move(onCompleted)](const Engine::WebTransfer& answer) {
            if (answer.Result() != Engine::WebResult::Success)
                onCompleted(nullptr);
            else if (self->ReadSettingFromJsonText(answer.Body()))
                onCompleted(self);
        });
}

std::shared_ptr<const PatchBundle> PatchSetting::ReadSettingFromJsonText(std::string_view json) {
    try {
        // A new bundle takes the old one's place, so whoever still holds the old one can go on
        // reading it.
        bundleData = std::make_shared<const PatchBundle>(Json::parse(json).get<PatchBundle>());
        return bundleData;
    } catch (const Json::exception& error) {
        Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Error,
                                                  std::string("JSON Passing Fail on PatchBundle: ") + error.what());
        return nullptr;
    }
}

void PatchSetting::WriteSettingToJsonFile(const std::filesystem::path& file) const {
    // Without a bundle the file gets an object whose "Bundles" is an empty list.
    Engine::ReplaceFile(file, Json(bundleData ? *bundleData : PatchBundle()).dump(4));
}

}  // namespace Utility
