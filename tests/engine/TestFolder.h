#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/device/Files.h"

namespace Engine {

/// A folder of its own for a test. It is made when something is written into it, and is gone with this object.
struct TestFolder {
    TestFolder() {
        static int count = 0;
        path = std::filesystem::temp_directory_path() /
               ("bowsprit-test-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
        Remove();  // a test that was killed may have left one of this name
    }
    ~TestFolder() { Remove(); }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    /// Answers the file's whole path.
    std::filesystem::path Write(std::string_view file, std::string_view content) const {
        ReplaceFile(path / file, content);
        return path / file;
    }

    std::filesystem::path path;

private:
    void Remove() const {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

}  // namespace Engine
