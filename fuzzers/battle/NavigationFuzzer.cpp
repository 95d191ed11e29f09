// Builds seas from broken files and from odd charts, and lets agents and obstacles loose on them. An agent stays on the
// chart whatever it is told.
#include <fuzzer/FuzzedDataProvider.h>

#include <bit>

#include "../Fuzzing.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"

namespace {

// Every input uses this one scene, so it has to be removed before the next is built.
constexpr NAVMeshSystem::SceneId Sea = 1;

/// Mostly within a chart, and now and then any float at all.
float Number(FuzzedDataProvider& input) {
    // A byte from 0 to 254 gives 0 to 63.5 in steps of a quarter. 255 takes four more bytes as the
    // bits of a float, which may also be infinite or no number.
    const auto byte = input.ConsumeIntegral<std::uint8_t>();
    return byte == 255 ? std::bit_cast<float>(input.ConsumeIntegral<std::uint32_t>()) : float(byte) / 4;
}

PointValue Point(FuzzedDataProvider& input) {
    // The braces fix the order: x is taken from the input before z, so an input gives the same
    // point on every compiler.
    return {Number(input), 0, Number(input)};
}

/// Stretches of water and land take turns; the last one is water and fills the rest.
std::string OddChart(FuzzedDataProvider& input) {
    SeaChart chart(0.5f, 0, 0, input.ConsumeIntegralInRange(1, 120), input.ConsumeIntegralInRange(1, 120));
    const std::vector<std::uint8_t> stretches =
        input.ConsumeBytes<std::uint8_t>(input.ConsumeIntegral<std::uint8_t>() * 4u);
    // An empty list never repeats. Its turn 0 is then already the last one, all cells become
    // water, and the remainder by the size below is never taken.
    const bool repeats = input.ConsumeBool() && !stretches.empty();
    const int cells = chart.Width() * chart.Height();
    for (int cell = 0, turn = 0; cell < cells; ++turn) {
        const bool isLast = !repeats && turn == std::ssize(stretches);
        // The added 1 gives each stretch at least one cell, so the loop always moves on. Without
        // repeating, the bytes 2 and 0 give three cells of water, one of land, and water for the
        // rest.
        const int end = isLast ? cells : std::min(cell + 1 + stretches[turn % stretches.size()], cells);
        for (; cell < end; ++cell)
            if (isLast || turn % 2 == 0) chart.Flood(cell % chart.Width(), cell / chart.Width());
    }
    return chart.ToBytes();
}

void Sail(FuzzedDataProvider& input) {
    // These records must last until the sea is removed, for the loop reads positions and states
    // back from them after each update.
    std::array<AgentCrowdData, 6> agents;
    for (AgentCrowdData& agent : agents) {
        agent.Position = Point(input);
        NAVMeshSystem::AddCrowdAgent(Sea, agent,
                                     {Number(input) / 8, 1, Number(input), Number(input), Number(input), 60, 0, 1});
    }
    int obstacle = -1;
    NavigationPath path;
    for (int step = 0; step < 100 && input.remaining_bytes() > 0; ++step) {
        // Serves both as a place in the array and as the number of an agent in the crowd, so the
        // range has to match the six agents.
        const int index = input.ConsumeIntegralInRange(0, 5);
        const PointValue point = Point(input);
        switch (input.ConsumeIntegralInRange(0, 7)) {
            case 0:
                NAVMeshSystem::SetCrowdAgentTargetPosition(Sea, index, point);
                break;
            case 1:
                // Moves the agent by its record alone, without telling the system.
                agents[index].Position = point;
                break;
            case 2:
                NAVMeshSystem::ChangeCrowdAgentSpeedInfo(Sea, index, point.x, point.z);
                break;
            case 3:
                obstacle = NAVMeshSystem::AddCylinderObstacle(Sea, point, Number(input) / 4, 1);
                break;
            case 4:
                obstacle = NAVMeshSystem::AddAABBObstacle(Sea, point, Point(input));
                break;
            case 5:
                // Names the latest obstacle or one of up to five numbers before it. Numbers that
                // were never given out are tried too: before the first obstacle they run from -1
                // to -6.
                NAVMeshSystem::RemoveObstacle(Sea, obstacle - index);
                break;
            case 6:
                NAVMeshSystem::GetNAVPath(Sea, point, Point(input), path);
                break;
            case 7:
                NAVMeshSystem::CheckIsValidPoly(Sea, point, Number(input));
                break;
        }
        NAVMeshSystem::Update(Sea, 0.2f);
        NAVMeshSystem::PostUpdate(Sea, 0.2f);
        // A position that is no number fails as well, since it compares false with any bound.
        // Agents in state 0 are exempt.
        for (const AgentCrowdData& agent : agents)
            Require(agent.State == 0 || (std::abs(agent.Position.x) < 9000 && std::abs(agent.Position.z) < 9000));
    }
    NAVMeshSystem::RemoveNAVMeshData(Sea);
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    // The hundred bytes after the file steer the agents. Each is 33, which Number turns into 8.25.
    const std::string seeds[] = {SeaChart::FromPicture("square 3\n...\n.#.\n...").ToBytes() + std::string(100, '\x21')};
    SowCorpus({*arguments, std::size_t(*count)}, seeds);
    return 0;
}

// What begins like a file is one, up to the last 100 bytes, which steer.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    // The provider takes strings from the front and single numbers from the back, so a file can be
    // cut off the front while the steering bytes stay at the end.
    FuzzedDataProvider input(data, size);
    const bool isFile = size > 100 && data[0] == 'B';
    // A sea that cannot be built is a proper outcome for broken input; there is nothing to sail on
    // then.
    if (NAVMeshSystem::BuildNAVMesh(Sea, isFile ? input.ConsumeBytesAsString(size - 100) : OddChart(input)))
        Sail(input);
    return 0;
}
