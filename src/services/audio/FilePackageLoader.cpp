/*
 * Makes the packages' folder known to the sound engine and loads one package from it by name. All
 * the work is done in the constructor; afterwards the object only answers whether it succeeded.
 */
#include "services/audio/FilePackageLoader.h"

#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Sound.h"
#include "engine/loop/Runtime.h"

namespace Utility::Audio {

using CommonUtility::Debug;
using Log::LogTagEx;

std::string FilePackageLoader::SubRootWithPlatform() {
    return PckSubRoot + ("/" + NameOf(Engine::Service<Engine::Device>().facts.platform));
}

std::filesystem::path FilePackageLoader::LocalPckPath() {
    // Joined as text, because the second part begins with "/": the path operator would take it for
    // an absolute path where that is the root, and drop the assets folder.
    return Engine::Service<Engine::Folders>().Assets().string() + SubRootWithPlatform();
}

FilePackageLoader::FilePackageLoader(const PckData& data) {
    auto& engine = Engine::Service<Engine::SoundEngine>();
    const std::filesystem::path folder = LocalPckPath();
    Debug::Log(folder.string(), LogTagEx::Audio);
    // Has to precede LoadPackage, which gets the bare file name and no folder.
    engine.AddBasePath(folder);

    Debug::Log(data.FileName.Get(), LogTagEx::Audio);
    std::uint32_t package = 0;
    const Engine::SoundResult result = engine.LoadPackage(data.FileName, package);
    _isDone = result == Engine::SoundResult::Success;
    if (_isDone)
        Debug::LogFormat("Load local pck file fileNamePck: {0} Success!!!!", data.FileName.Get(), LogTagEx::Audio);
    else
        Debug::LogErrorFormat("Load local pck file fail!!!! fileNamePck: {0}, Error:{1}",
                              (folder / data.FileName.Get()).string(), NameOf(result), LogTagEx::Audio);
}

}  // namespace Utility::Audio
