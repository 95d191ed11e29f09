// Makes the navigation file of a battlefield from a picture of its sea.

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "core/program/CommandLine.h"
#include "engine/device/Files.h"

int main(int count, char** words) {
    std::string picture, file;
    Core::CommandLine line("Makes the navigation file of a battlefield from a picture of its sea.",
                           "A picture gives the side of one character in units, then '.' for water and '#' for land.\n"
                           "Its middle is the origin.\n\n"
                           "  square 4\n"
                           "  ......\n"
                           "  ..##..");
    line.Add("<picture>", &picture, "such as content/Battlefields/PVP_NavData.txt");
    line.Add("<file to write>", &file, "such as PVP_NavData.bytes");
    return line.Run(count, words, [&] {
        // The chart is parsed from the picture and turned into the bytes that will be the file's
        // whole content.
        const std::string bytes = SeaChart::FromPicture(Engine::ReadFile(picture)).ToBytes();
        // Builds a mesh from the very bytes to be written, as a trial. If that fails, the program
        // ends with 1 before touching the file, so an earlier one stays in place.
        if (!NAVMeshSystem::BuildNAVMesh(0, bytes)) return 1;  // it has said why
        Engine::ReplaceFile(file, bytes);
        return 0;
    });
}
