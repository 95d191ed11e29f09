/*
 * Stamps new lists with the time and compares two lists by bundle name for the log. The comparison
 * indexes both, walks the older one for removed and changed bundles, then the newer one for added
 * bundles, and keeps one size balance through both walks.
 */
#include "resources/bundles/AssetBundleFileDataList.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "core/types/DateTime.h"
#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(AssetBundleFileDataList);

using CommonUtility::Debug;

AssetBundleFileDataList::AssetBundleFileDataList() {
    _buildDate = Core::DateTime::Now().ToString();
}

void AssetBundleFileDataList::PrintBundleDiffInfo(const AssetBundleFileDataList& older) const {
    // The keys are views into the names of the list, so neither list may change while the maps are
    // in use. Of two equal names the first is kept.
    const auto byName = [](const AssetBundleFileDataList& list) {
        std::unordered_map<std::string_view, const AssetBundleFileData*> bundles;
        for (const auto& data : list.datas) bundles.emplace(data->name.Get(), &data.Get());
        return bundles;
    };
    const auto now = byName(*this), before = byName(older);
    // Old sizes are subtracted and new ones added: from a = 100, b = 50 to a = 120, c = 40 gives
    // -150 + 160 = 10.
    std::int64_t change = 0;
    for (const auto& data : older.datas) {
        change -= data->totalSize;
        const auto found = now.find(data->name.Get());
        if (found == now.end()) {
            Debug::LogFormat("[Bundle Diff] Remove Bundle :{0} Total Size:{1}", data->name.Get(),
                             data->totalSize.Get());
            continue;
        }
        const AssetBundleFileData& present = *found->second;
        if (present.crc.Get() != data->crc.Get() || present.totalSize.Get() != data->totalSize.Get())
            Debug::LogFormat("[Bundle Diff] Change Bundle :{0} Crc To:{1} Size Change:{2}", data->name.Get(),
                             present.crc.Get(), present.totalSize.Get() - data->totalSize.Get());
    }
    for (const auto& data : datas) {
        change += data->totalSize;
        if (!before.contains(data->name.Get()))
            Debug::LogFormat("[Bundle Diff] Add Bundle :{0} Total Size:{1}", data->name.Get(), data->totalSize.Get());
    }
    Debug::LogFormat("[Bundle Diff] Total Diff Bundle Size:{0}", change);
}

}  // namespace Utility::Resource
