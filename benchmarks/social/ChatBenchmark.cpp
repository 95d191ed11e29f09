/*
 * Measures two costs of chat: replacing emoji codes in a line of text, and opening the chat window
 * on a long history. The first needs only a table made in memory. The second fills the world
 * channel of a client, then shows and destroys the window in each pass.
 */
#include <benchmark/benchmark.h>

#include "items/PromptedClient.h"
#include "protocol/messages/HomeBase.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatSystem.h"
#include "social/screens/chat/ChatUI.h"
#include "social/screens/chat/EmojiIndex.h"

namespace Standin {
namespace {

void ReplaceCodes(benchmark::State& state) {
    // The line repeats a piece of 12 characters 25 times, which makes exactly 300. Each piece has
    // the last code of the table, :2999:, and then ::29, which has colons but matches no row.
    std::string table, line;
    for (int code = 0; code < 3000; ++code) table += ":" + std::to_string(code) + ":\t🙂\n";
    while (line.size() < 300) line += ":2999: ::29 ";
    const EmojiIndex index(table);
    for (auto _ : state) benchmark::DoNotOptimize(index.Replace(line));
}
BENCHMARK(ReplaceCodes)->Name("a line of 300 characters against 3000 emoji codes")->Unit(benchmark::kMicrosecond);

struct Writer : PromptedClient {
    void TestBody() override {}
    using PromptedClient::SetUp, HomeClient::world;
};

void OpenChat(benchmark::State& state) {
    Writer writer;
    writer.SetUp();
    ChatModel& model = GetSubsystem<ChatSystem>()->ChatModelInst();
    Wire::ChatContent chat;
    chat.strPlayerName = "Mab";
    for (int line = 0; line < 5000; ++line) {
        chat.strContent = "Line " + std::to_string(line);
        model.AddWorldChat(std::make_shared<ChatData>(chat, 1));
    }
    const auto data = std::make_shared<ChatUIInitData>(ChatUIType::World, model);
    auto& windows = *Utility::UI::UIManager::Instance();
    for (auto _ : state) {
        windows.Show(UIName::ChatUI, data);
        // The window need not be there when Show returns, so the world is pumped until it is. That
        // wait is part of the measured time.
        if (!writer.world.PumpUntil([&] { return windows.IsShow(UIName::ChatUI); })) state.SkipWithError("not open");
        for (int frame = 0; frame < 2; ++frame) writer.world.Step();  // its channel comes one frame later
        windows.DestroyUI(UIName::ChatUI);
    }
}
BENCHMARK(OpenChat)->Name("open a chat of 5000 lines")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
