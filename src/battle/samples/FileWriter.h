#pragma once

#include <span>
#include <string>

/// Writes the text files of logs and checks.
class FileWriter {
public:
    /// Writes a line for each text. A file that is there stays: the new one gets the clock's ticks before its
    /// extension. A failure is logged.
    static void WriteFile(std::string fileFullPath, std::span<const std::string> content);
};
