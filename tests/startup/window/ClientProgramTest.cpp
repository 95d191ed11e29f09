// The program that ./run starts, on a display.

#include <gmock/gmock.h>

#include <thread>

#include "engine/TestFolder.h"
#include "startup/window/TestDisplay.h"

namespace {

using testing::HasSubstr;
using testing::Not;

class ClientProgramTest : public testing::Test, protected TestDisplay {
protected:
    /// The shell tells its process first, and then becomes the client.
    void Start(const std::string& settings, const std::string& arguments = "") {
        // The client is expected in the same folder as this test program, whatever the working
        // directory is.
        const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("bowsprit");
        // The number that echo prints stays valid, since exec replaces the shell without a new
        // process. Signals sent to it thus reach the client itself.
        const std::string command = "echo $$; exec env BOWSPRIT_DATA='" + folder.path.string() + "' " + settings +
                                    " '" + program.string() + "' " + arguments + " 2>&1";
        client = popen(command.c_str(), "r");
        ReadUntil("\n");
        // Reads the number at the very start of the output, so the output must be empty before
        // each start.
        process = std::stoi(output);
    }

    // Blocks until the output ends with the text, and answers false if the client closes its
    // output first. What was read is kept for later checks.
    bool ReadUntil(std::string_view text) {
        for (int c; !output.ends_with(text); output += char(c))
            if ((c = std::fgetc(client)) == EOF) return false;
        return true;
    }

    void ExpectAGoodEnd() {
        EXPECT_TRUE(ReadUntil("The client has ended.\n")) << output;
        // The exchange empties the member, so the destructor does not close the stream a second
        // time.
        EXPECT_EQ(pclose(std::exchange(client, nullptr)), 0);
    }

    ~ClientProgramTest() override {
        if (!client) return;
        // Reached when a test stopped early. pclose waits for the process, so a client still
        // running has to be killed first.
        kill(process, SIGKILL);
        pclose(client);
    }

    Engine::TestFolder folder;
    FILE* client = nullptr;
    pid_t process = 0;
    std::string output;
};

TEST_F(ClientProgramTest, OpensAWindowAndEndsWithIt) {
    Start("");
    ASSERT_TRUE(Do("search --sync --name '^Bowsprit$'"));
    // 1200 tries with 50 milliseconds between them make the minute.
    for (int tries = 0; ColorAt(640, 400) == 0; ++tries) {
        ASSERT_LT(tries, 1200) << "it stays black for a minute";
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    CloseWindows();
    ExpectAGoodEnd();
    EXPECT_THAT(output, Not(HasSubstr("as text")));
}

TEST_F(ClientProgramTest, RunsAsTextWhenAskedToOrWithoutOpenGl33) {
    for (const bool isAsked : {true, false}) {
        output.clear();
        isAsked ? Start("", "--text") : Start("MESA_GL_VERSION_OVERRIDE=2.1");
        ASSERT_TRUE(ReadUntil("LoginScene is open")) << output;
        kill(process, SIGTERM);
        ExpectAGoodEnd();
        // With --text the notice must be missing. With Mesa held to version 2.1 it must be there,
        // as the reason for falling back.
        EXPECT_EQ(output.find("no OpenGL 3.3") == output.npos, isAsked) << output;
    }
}

}  // namespace
