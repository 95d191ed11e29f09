/*
 * Finds a shipped bundle by walking the list in order, comparing names exactly, upper and lower
 * case included.
 */
#include "resources/bundles/AssetBundleDataInExecutionFile.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(AssetBundleDataInExecutionFile);

const AssetBundleDataInExecutionFile::AssetBundleData* AssetBundleDataInExecutionFile::GetData(
    std::string_view name) const {
    for (const auto& data : datas)
        if (data->name.Get() == name) return &data.Get();
    return nullptr;
}
