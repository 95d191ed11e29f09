/*
 * Loads the collection of notification icons in the background and, once it is there, writes new
 * or changed pictures as PNG files into the data folder and passes their paths to the SDK. The
 * stored settings keep the update time of what was handed over, so that a later run skips icons
 * whose time is still the same.
 */
#include "app/loading/NotificationIcons.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/StoredSettings.h"
#include "engine/render/Picture.h"
#include "resources/loading/LoadManager.h"
#include "ui/images/IconIdToTexture2DCollection.h"

using Utility::Resource::AssetRequestBase;

void NotificationIcons::Export() {
    if (Engine::Service<Engine::Device>().facts.platform == Engine::Platform::IOS) return;
    using Request = AssetRequestBase<IconIdToTexture2DCollection>;
    LoadManager::Instance()->LoadResourceWithCallback<IconIdToTexture2DCollection>(
        "Assets/PublicAssets/Icons/AutoGen/NotificationIconCollection.asset",
        Request::FinishEventHandler::Unowned([](Request& request) {
            if (const auto icons = request.LoadedAsset())
                Export(*icons);
            else
                Debug::LogError("NotificationIconCollection.asset is null !!!");
        }));
}

void NotificationIcons::Export(const IconIdToTexture2DCollection& icons) {
    auto& stored = Engine::Service<Engine::StoredSettings>();
    for (const auto& icon : icons.list) {
        // An icon with the id 7 has its time under "7_time". Any difference counts, an older time
        // as well as a newer one.
        const std::string key = Core::Format("{0}_time", icon->iconId.Get());
        const std::string updateTime = std::to_string(icon->updateTime);
        if (stored.Text(key) == updateTime) continue;
        // Caught per icon, so that one that fails does not keep the rest from being exported.
        try {
            const auto file =
                Engine::Service<Engine::Folders>().data / Core::Format("icon_{0}.png", icon->iconId.Get());
            if (!icon->texture.Get()) throw std::runtime_error("there is no picture");
            Engine::ReplaceFile(file, Engine::EncodePng(*icon->texture.Get()));
            OrvSdk::OrvSdkCross::Instance()->ExportNotificationIcon(icon->iconId, file.string());
            // Set last: if the file or the SDK call throws, the old time stays and the next Export
            // tries this icon again.
            stored.Set(key, updateTime);
            Debug::LogFormat("export notification iconId: {0}, path: {1}", icon->iconId.Get(), file.string());
        } catch (const std::exception& error) {
            Debug::LogErrorFormat("export failed iconId: {0}, e: {1}", icon->iconId.Get(), error.what());
        }
    }
}
