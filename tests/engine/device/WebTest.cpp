/*
 * Checks web transfers against servers that the tests start themselves. Web::Send takes a
 * WebRequest and gives back a shared WebTransfer at once, whose bytes and result change while the
 * world is pumped or stepped. Tests therefore wait with Finish or PumpUntil before they look, and
 * move the clock for time-outs with Skip. Handlers run on the server's side while the test goes
 * on, so the gates and flags that they use are declared before the server and outlive it.
 */
#include "engine/device/Web.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/EnvironmentVariable.h"
#include "engine/TestCertificate.h"
#include "engine/TestServer.h"
#include "engine/TestWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class WebTest : public testing::Test {
protected:
    // Makes 300,003 bytes. The different ending shows that the last part arrived, and the long run
    // of one letter packs very well.
    WebTest() { content.append(300'000, 'x').append("end"); }
    // Runs the world until the transfer is done and hands it back, so that its result can be read
    // in the same expression. A transfer that does not end in time fails the test but is still
    // returned.
    std::shared_ptr<WebTransfer> Finish(std::shared_ptr<WebTransfer> transfer) {
        EXPECT_TRUE(world.PumpUntil([&] { return transfer->IsDone(); }));
        return transfer;
    }
    // Gives the bare names, so a half download left beside the real file shows up.
    std::vector<std::string> FilesIn(const std::filesystem::path& folder) {
        std::vector<std::string> files;
        for (const auto& entry : std::filesystem::directory_iterator(folder)) files.push_back(entry.path().filename());
        return files;
    }

    TestWorld world;
    Web& web = world.Service<Web>();
    std::string content;
};

TEST_F(WebTest, SendsHeadersBodiesAndForms) {
    const TestServer server([](httplib::Server& http) {
        http.Get("/get", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content("GET " + request.get_header_value("Version"), "text/plain");
        });
        // A form arrives as the parameter "name", any other body as it is, so one handler serves
        // both cases.
        http.Post("/post", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content("POST " + (request.has_param("name") ? request.get_param_value("name") : request.body),
                                 "text/plain");
        });
    });
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/get"), .headers = {{"Version", "3"}}}))->Body(), "GET 3");
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/post"), .body = "{}"}))->Body(), "POST {}");
    // Sent without escaping, the value would break up into name=a and a second field b=ø.
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/post"), .form = {{"name", "a&b=ø"}}}))->Body(), "POST a&b=ø");
}

TEST_F(WebTest, TellsProgressAndCallsBackOnce) {
    Gate gate;
    const TestServer server([&](httplib::Server& http) {
        http.Get("/file",
                 [&](const httplib::Request&, httplib::Response& response) { gate.AnswerInHalves(response, content); });
    });
    int called = 0;
    const auto transfer = web.Send({.url = server.Url("/file")});
    // Setting the callback after Send is early enough, because ends are told while the world runs,
    // not from within Send.
    transfer->onDone = Callback<void(WebTransfer&)>::Unowned([&](WebTransfer& done) {
        EXPECT_EQ(world.CurrentStage(), Stage::Loads);
        EXPECT_EQ(done.Result(), WebResult::Success);
        ++called;
    });
    // Half is 300,003 / 2 = 150,001 bytes. The server holds back the rest until the gate opens, so
    // the state in between can be checked without a race.
    ASSERT_TRUE(world.PumpUntil([&] { return transfer->ReceivedBytes() == content.size() / 2; }));
    EXPECT_EQ(transfer->TotalBytes(), content.size());
    EXPECT_NEAR(transfer->Progress(), 0.5f, 0.01f);
    EXPECT_FALSE(transfer->IsDone());
    gate.Open();
    EXPECT_EQ(Finish(transfer)->Body(), content);
    EXPECT_EQ(transfer->Progress(), 1);
    // One more step would show a second call.
    world.Step();
    EXPECT_EQ(called, 1);
}

TEST_F(WebTest, EndsAfterItsTimeOutOrWhenCancelled) {
    Gate gate;
    const TestServer server([&](httplib::Server& http) {
        http.Get("/slow",
                 [&](const httplib::Request&, httplib::Response& response) { gate.AnswerInHalves(response, content); });
    });
    const auto late = web.Send({.url = server.Url("/slow"), .timeout = 5});
    const auto cancelled = web.Send({.url = server.Url("/slow")});
    // A cancelled transfer keeps its result but does not call back.
    cancelled->onDone = Callback<void(WebTransfer&)>::Unowned([](WebTransfer&) { ADD_FAILURE(); });
    ASSERT_TRUE(world.PumpUntil([&] { return late->ReceivedBytes() > 0; }));
    // 4 seconds are within the time-out of 5, and 4 + 1.5 = 5.5 are past it, although bytes have
    // arrived.
    world.Skip(4);
    EXPECT_FALSE(late->IsDone());
    cancelled->Cancel();
    world.Skip(1.5);
    EXPECT_EQ(late->Result(), WebResult::NetworkError);
    EXPECT_THAT(late->Error(), HasSubstr("time-out"));
    EXPECT_EQ(cancelled->Result(), WebResult::Cancelled);
    // Lets the waiting handlers finish, so that the server can end.
    gate.Open();
}

TEST_F(WebTest, ASlowTransferGoesOnAndASilentOneEnds) {
    Gate first, second;
    const TestServer server([&](httplib::Server& http) {
        http.Get("/slow", [&](const httplib::Request&, httplib::Response& response) {
            first.Wait();
            second.AnswerInHalves(response, content);
        });
    });
    const auto transfer = web.Send({.url = server.Url("/slow")});
    world.Step();
    // Without a time-out of its own, a transfer may be silent for 40 seconds and still go on.
    world.Skip(40);
    first.Open();
    EXPECT_TRUE(world.PumpUntil([&] { return transfer->ReceivedBytes() == content.size() / 2; }));
    // The silence is counted anew from the last bytes: 59 seconds are still allowed although 99
    // have passed in all, while 59 + 2 = 61 end the transfer.
    world.Skip(59);
    EXPECT_FALSE(transfer->IsDone());
    world.Skip(2);
    EXPECT_EQ(transfer->Result(), WebResult::NetworkError);
    second.Open();
}

TEST_F(WebTest, ItsLimitCountsTheUnpackedBytes) {
    const TestServer server([&](httplib::Server& http) {
        http.Get("/packed", [&](const httplib::Request&, httplib::Response& response) {
            response.set_content(content, "text/plain");
        });
    });
    const auto whole = Finish(web.Send({.url = server.Url("/packed"), .sizeLimit = content.size()}));
    EXPECT_EQ(whole->Body(), content);
    EXPECT_LT(whole->ReceivedBytes(), content.size() / 10) << "it travels packed";
    // One byte below the unpacked size is refused, though far fewer bytes travel. A limit on the
    // travelling bytes would let this pass.
    const auto refused = Finish(web.Send({.url = server.Url("/packed"), .sizeLimit = content.size() - 1}));
    EXPECT_EQ(refused->Result(), WebResult::NetworkError);
    // What had arrived before the refusal is not handed out.
    EXPECT_THAT(refused->Body(), IsEmpty());
}

TEST_F(WebTest, ARedirectLeadsNowhereThatTheRequestMayNotReach) {
    // Atomic because the servers' threads write them and the test's thread reads them.
    std::atomic<bool> isRedirected = false, isAsked = false;
    const TestServer target([&](httplib::Server& http) {
        http.Get("/", [&](const httplib::Request&, httplib::Response&) { isAsked = true; });
    });
    const TestServer server([&](httplib::Server& http) {
        http.Get("/", [&](const httplib::Request&, httplib::Response& response) {
            isRedirected = true;
            response.set_redirect(target.Url("/"));
        });
    });
    // The first address is allowed, and everything is forbidden once the server has sent its
    // redirect. The transfer can only fail here if mayReach is asked again for the new address.
    const auto transfer =
        Finish(web.Send({.url = server.Url("/"), .mayReach = [&](const std::string&) { return !isRedirected; }}));
    EXPECT_EQ(transfer->Result(), WebResult::NetworkError);
    EXPECT_THAT(transfer->Error(), HasSubstr("must not"));
    // Proves that the refusal came at the redirect and not at the first address.
    EXPECT_TRUE(isRedirected);
    EXPECT_FALSE(isAsked);
}

TEST_F(WebTest, AnOpenConnectionLeadsNowhereElseEither) {
    int asked = 0;
    httplib::Server* http = nullptr;
    const TestServer server([&](httplib::Server& made) {
        http = &made;
        made.set_keep_alive_timeout(1);
        made.Get("/", [&](const httplib::Request&, httplib::Response&) { ++asked; });
    });
    // Allows two requests on one connection, so the second Send could travel over the one that the
    // first left open.
    http->set_keep_alive_max_count(2);
    Finish(web.Send({.url = server.Url("/")}));
    // The address is not empty, so this refuses every one. A connection that is already open must
    // not let the request past the question.
    const auto refused = Finish(
        web.Send({.url = server.Url("/"), .mayReach = [](const std::string& address) { return address.empty(); }}));
    EXPECT_EQ(refused->Result(), WebResult::NetworkError);
    EXPECT_EQ(asked, 1);
}

TEST_F(WebTest, AFailedDownloadLeavesTheFileAsItWas) {
    const TestServer server([&](httplib::Server& http) {
        http.Get("/cut",
                 [&](const httplib::Request&, httplib::Response& response) { AnswerCutOff(response, content); });
        http.Get("/whole", [&](const httplib::Request&, httplib::Response& response) {
            response.set_content(content, "text/plain");
        });
    });
    // The old content must survive each failure below.
    const auto file = world.folder.Write("downloads/ship.png", "old");
    // The check sees the complete download under its path of arrival, before it takes the place of
    // the target. Throwing refuses it.
    const auto refuse = [](const std::filesystem::path& arrived) {
        EXPECT_EQ(std::filesystem::file_size(arrived), 300'003u);
        throw std::runtime_error("not what was asked for");
    };
    struct Case {
        WebRequest request;
        WebResult result;
    };
    // The cases are a transfer cut off midway, a page that is not there, a port where no server is
    // expected, a scheme other than the web's, and a complete download that the check refuses. The
    // result tells a bad answer, a broken connection and a refused file apart.
    for (const Case& c : {Case{{.url = server.Url("/cut")}, WebResult::NetworkError},
                          Case{{.url = server.Url("/missing")}, WebResult::HttpError},
                          Case{{.url = "http://localhost:1/"}, WebResult::NetworkError},
                          Case{{.url = "file:///etc/hostname"}, WebResult::NetworkError},
                          Case{{.url = server.Url("/whole"), .check = refuse}, WebResult::FileError}}) {
        WebRequest request = c.request;
        request.file = file;
        const auto transfer = Finish(web.Send(std::move(request)));
        EXPECT_EQ(transfer->Result(), c.result) << c.request.url;
        EXPECT_NE(transfer->Error(), "") << c.request.url;
        EXPECT_EQ(ReadFile(file), "old") << c.request.url;
        // Nothing half done may stay beside the target.
        EXPECT_THAT(FilesIn(file.parent_path()), ElementsAre("ship.png")) << c.request.url;
    }
    // The same address succeeds without the check, so the last failure above was the check's
    // doing.
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/whole"), .file = file}))->Result(), WebResult::Success);
    EXPECT_EQ(ReadFile(file), content);
    EXPECT_THAT(FilesIn(file.parent_path()), ElementsAre("ship.png"));
}

TEST_F(WebTest, AProxyStandsBeforeOthersOnly) {
    // This address belongs to a range reserved for documentation, so an answer can only come from
    // the proxy.
    constexpr const char* other = "http://203.0.113.7/";
    const auto answer = [](const char* name) {
        // The name is captured by value, since the handlers are called long after this function
        // has returned.
        return [name](httplib::Server& http) {
            http.Get(".*", [name](const httplib::Request&, httplib::Response& response) {
                response.set_content(name, "text/plain");
            });
        };
    };
    const TestServer proxy(answer("proxy")), server(answer("server"));
    // The exception names neither of the local addresses below, so they are spared by the engine's
    // own rule and not by this variable.
    const EnvironmentVariable used("http_proxy", proxy.Url("").c_str()), spared("no_proxy", "example.org");
    EXPECT_EQ(Finish(web.Send({.url = other}))->Body(), "proxy");
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/")}))->Body(), "server");
    EXPECT_EQ(Finish(web.Send({.url = "http://127.0.0.1" + server.Url("/").substr(16)}))->Body(), "server");

    std::vector<std::string> asked;
    // The comma notes the address first and then gives false, which refuses it.
    const auto refuse = [&](const std::string& address) { return asked.push_back(address), false; };
    Finish(web.Send({.url = other, .mayReach = refuse}));
    EXPECT_THAT(asked, ElementsAre("203.0.113.7")) << "not the proxy's address";
}

TEST_F(WebTest, AnEndMayCancelOthersOfTheSameFrame) {
    // Both fail for their unknown scheme without a server, and so in the same frame.
    const auto first = web.Send({.url = "nowhere://"}), second = web.Send({.url = "nowhere://"});
    first->onDone = Callback<void(WebTransfer&)>::Unowned([&](WebTransfer&) {
        // Both are marked as done before the first callback runs. Cancelling the second must still
        // hold back its callback, which would otherwise follow in the same frame.
        EXPECT_TRUE(second->IsDone());
        second->Cancel();
    });
    second->onDone = Callback<void(WebTransfer&)>::Unowned([](WebTransfer&) { ADD_FAILURE(); });
    Finish(first);
    // A callback that was merely put off would show up here.
    world.Step();
}

TEST_F(WebTest, TheCheckMayCancelTheDownload) {
    const TestServer server([&](httplib::Server& http) {
        http.Get("/", [&](const httplib::Request&, httplib::Response& response) {
            response.set_content(content, "text/plain");
        });
    });
    const auto file = world.folder.Write("downloads/ship.png", "old");
    // Declared before Send so that the check can capture it by reference. The check runs while the
    // world is pumped, when Send has returned and the pointer is set.
    std::shared_ptr<WebTransfer> transfer;
    transfer = web.Send(
        {.url = server.Url("/"), .file = file, .check = [&](const std::filesystem::path&) { transfer->Cancel(); }});
    // The download had arrived whole, but a cancel from inside the check still wins: the target is
    // not replaced and nothing is left beside it.
    EXPECT_EQ(Finish(transfer)->Result(), WebResult::Cancelled);
    EXPECT_EQ(ReadFile(file), "old");
    EXPECT_THAT(FilesIn(file.parent_path()), ElementsAre("ship.png"));
}

TEST_F(WebTest, OnlyTrustedCertificatesAreTaken) {
    const TestCertificate certificate;
    const TestServer server(std::make_unique<httplib::SSLServer>(certificate.certificate, certificate.key), "https",
                            [](httplib::Server& http) {
                                http.Get("/", [](const httplib::Request&, httplib::Response& response) {
                                    response.set_content("secret", "text/plain");
                                });
                            });
    // The certificate was made for this test and no known authority vouches for it.
    const auto refused = Finish(web.Send({.url = server.Url("/")}));
    EXPECT_EQ(refused->Result(), WebResult::NetworkError);
    EXPECT_THAT(refused->Error(), HasSubstr("certificate"));
    EXPECT_THAT(refused->Body(), IsEmpty());
    // The certificate serves as its own authority. The change applies to the next Send, and the
    // same server is now accepted.
    web.certificateAuthorities = world.folder.Write("authority.pem", certificate.Text());
    EXPECT_EQ(Finish(web.Send({.url = server.Url("/")}))->Body(), "secret");
}

TEST_F(WebTest, ASecureAddressLeadsToSecureOnesOnly) {
    // Serves a page at "/" and a redirect at "/on", which leads to the same server if no other
    // address is given.
    const auto answer = [](httplib::Server& http, const std::string& onward) {
        http.Get("/", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("arrived", "text/plain");
        });
        http.Get("/on", [onward](const httplib::Request&, httplib::Response& response) {
            response.set_redirect(onward.empty() ? "/" : onward);
        });
    };
    const TestCertificate certificate;
    const TestServer plain([&](httplib::Server& http) { answer(http, ""); });
    const auto secure = [&](const std::string& onward) {
        return std::make_unique<TestServer>(
            std::make_unique<httplib::SSLServer>(certificate.certificate, certificate.key), "https",
            [&](httplib::Server& http) { answer(http, onward); });
    };
    // Both servers are secure; one redirects to itself, the other to the plain one, which must
    // exist already for its address.
    const auto loyal = secure(""), leaving = secure(plain.Url("/"));
    // With the certificate accepted, the refusal below can only be due to where the redirect
    // leads.
    web.certificateAuthorities = world.folder.Write("authority.pem", certificate.Text());
    // Plain to plain and secure to secure are followed; only the way from secure to plain is
    // refused.
    EXPECT_EQ(Finish(web.Send({.url = plain.Url("/on")}))->Body(), "arrived");
    EXPECT_EQ(Finish(web.Send({.url = loyal->Url("/on")}))->Body(), "arrived");
    const auto refused = Finish(web.Send({.url = leaving->Url("/on")}));
    EXPECT_EQ(refused->Result(), WebResult::NetworkError);
    EXPECT_THAT(refused->Body(), IsEmpty());
}

}  // namespace
}  // namespace Engine
