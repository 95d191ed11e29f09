// Makes the navigation file of a battlefield from a picture of its sea.
#include <cstdio>
#include <exception>

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "engine/device/Files.h"

namespace {

constexpr const char* usage = R"(usage: navigation <picture> <file to write>

A picture gives the side of one character in units, then '.' for water and '#' for land. Its middle is the origin.

  square 4
  ......
  ..##..
)";

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) return std::fputs(usage, stderr), 2;
    const std::string bytes = SeaChart::FromPicture(Engine::ReadFile(arguments[1])).ToBytes();
    if (!NAVMeshSystem::BuildNAVMesh(0, bytes)) return 1;  // it has said why
    Engine::ReplaceFile(arguments[2], bytes);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "navigation: %s\n", error.what());
    return 1;
}
