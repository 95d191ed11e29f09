/*
 * Mirrors a folder with symbolic links and leaves one path out.
 */
#pragma once

#include <filesystem>

/// The content as it is, without one file or folder.
inline void LinkAllBut(const std::filesystem::path& missing, const std::filesystem::path& content,
                       const std::filesystem::path& copy) {
    std::filesystem::create_directories(copy);
    for (const auto& entry : std::filesystem::directory_iterator(content)) {
        const std::filesystem::path name = entry.path().filename();
        // For "a/b", folder "a" is made anew and its entries are linked one by one, until the
        // inner call skips "b". Everything else is linked whole.
        if (name != *missing.begin())
            std::filesystem::create_symlink(entry.path(), copy / name);
        else if (name != missing)
            LinkAllBut(missing.lexically_relative(name), entry.path(), copy / name);
    }
}
