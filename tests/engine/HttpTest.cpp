/*
 * Sends HttpRequests through CurlHttp to a small server on the loopback and checks the state, the
 * answer and the bytes that went over the wire. A test gives the Server one text for each
 * connection it expects, sends to its url, and lets Wait run engine frames until the request is
 * done. The server works on a thread of its own, and nothing locks what it has heard, so that may
 * be read only through Stop, which joins the thread first. The last test opens no socket: it
 * scripts the http of the TestEngine.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/io/CurlHttp.h"
#include "engine/testing/TestEngine.h"

namespace {

/// Accepts connections on the loopback one after the other, keeps what they say and answers with the next
/// text; an empty one leaves the asker waiting.
class Server {
 public:
  // The port stays zero in the address, so the system picks a free one and getsockname reads it
  // back for the url. The thread starts last, when the socket already listens and the url is set.
  explicit Server(std::vector<std::string> answers) : _answers(std::move(answers)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof(address);
    EXPECT_EQ(bind(_listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(listen(_listener, 8), 0);
    getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/path";
    _thread = std::thread([this] { Serve(); });
  }
  ~Server() { Stop(); }

  /// What was asked, once all answers are given.
  const std::vector<std::string>& Stop() {
    // A test may call this before the destructor does; the second call finds no thread to join and
    // leaves the closed socket alone.
    if (_thread.joinable()) {
      // This wakes an accept that still blocks, which then fails and ends the loop in Serve.
      // Closing comes after the join, so that the thread never uses a number that may already
      // belong to another socket.
      shutdown(_listener, SHUT_RDWR);
      _thread.join();
      close(_listener);
    }
    return _asked;
  }

  std::string url;

 private:
  // Answers go out in the order in which connections are accepted, whatever they ask for.
  void Serve() {
    std::vector<int> waiting;
    for (const std::string& answer : _answers) {
      const int connection = accept(_listener, nullptr, nullptr);
      if (connection < 0) {
        break;
      }
      std::string asked(65536, '\0');
      const ssize_t size = recv(connection, asked.data(), asked.size(), 0);
      // A failed read gives -1, which counts as zero, so an accepted connection has its entry even
      // if nothing was heard.
      _asked.push_back(asked.substr(0, static_cast<size_t>(std::max<ssize_t>(size, 0))));
      if (answer.empty()) {
        // Closing it now would end the request at once instead of letting it run into its timeout.
        waiting.push_back(connection);
      } else {
        // Without the flag, writing to an asker who has already gone would raise SIGPIPE and end
        // the whole test program.
        send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(connection);
      }
    }
    // Until the asker gives up.
    char byte;
    for (int connection : waiting) {
      while (recv(connection, &byte, 1, 0) > 0) {
      }
      close(connection);
    }
  }

  int _listener = socket(AF_INET, SOCK_STREAM, 0);
  std::vector<std::string> _answers;
  std::vector<std::string> _asked;
  std::thread _thread;
};

class HttpTest : public testing::Test {
 protected:
  // A request that is sent again must not pass with the outcome of its last try, so it has to be
  // unfinished first.
  void Wait(HttpRequest& request) {
    EXPECT_FALSE(request.IsDone());
    EXPECT_TRUE(test.RunUntil([&] { return request.IsDone(); }));
  }

  TestEngine test;
  CurlHttp http;
};

TEST_F(HttpTest, FinishesWithAnyStatus) {
  Server server({"HTTP/1.1 404 Not Here\r\nX-Thing:  a b \r\nContent-Length: 4\r\n\r\nbody"});
  auto request = Make<HttpRequest>(server.url, "POST");
  // The line break in the second value would begin a header of its own if it were sent as it is.
  request->message.headers = {{"X-Auth", "token"}, {"X-Bad", "a\r\nInjected: yes"}};
  // The pairs keep their order, b before a. The space becomes %20, the ampersand %26 and the
  // letter its two UTF-8 bytes, %D1%8F.
  request->message.form = {{"b", "1 &я"}, {"a", "2"}};
  int calls = 0;
  request->DoneEvent += [&](HttpRequest&) { ++calls; };
  request->Send();
  Wait(*request);
  // One more frame would show an event that is raised twice.
  test.StepFrame();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(request->State(), HttpState::FINISHED);
  EXPECT_EQ(request->Answer().status, 404);
  EXPECT_EQ(request->Answer().statusText, "Not Here");
  // Names match in any case but only as a whole; blanks before the value go, the one after it
  // stays.
  EXPECT_EQ(request->Answer().Header("x-thing"), "a b ");
  EXPECT_EQ(request->Answer().Header("x-thin"), std::nullopt);
  EXPECT_EQ(request->Answer().body, "body");
  const std::string asked = server.Stop().at(0);
  EXPECT_THAT(asked, testing::StartsWith("POST /path HTTP/1.1\r\n"));
  EXPECT_THAT(asked, testing::HasSubstr("X-Auth: token\r\n"));
  EXPECT_THAT(asked, testing::Not(testing::HasSubstr("Injected")));
  EXPECT_THAT(asked, testing::EndsWith("\r\n\r\nb=1%20%26%D1%8F&a=2"));
}

TEST_F(HttpTest, TimesOutAndAborts) {
  Server server(std::vector<std::string>(12));
  // It isn't done before its first sending, so the loop runs at least once, with 0.05, then 0.1,
  // then 0.2 seconds, until a try gets as far as connecting.
  auto slow = Make<HttpRequest>(server.url);
  // A busy machine may need longer even to connect.
  for (double timeout = 0.05; !slow->IsDone() || slow->State() == HttpState::CONNECTION_TIMED_OUT;
       timeout *= 2) {
    slow->message.timeout = timeout;
    slow->Send();
    Wait(*slow);
  }
  EXPECT_EQ(slow->State(), HttpState::TIMED_OUT);

  auto aborted = Make<HttpRequest>(server.url);
  aborted->Send();
  // Even when aborted at once it isn't done yet: Wait expects the end to come in a later frame.
  aborted->Abort();
  Wait(*aborted);
  EXPECT_EQ(aborted->State(), HttpState::ABORTED);
}

TEST_F(HttpTest, ManyRequestsOfOneServerTakeTurns) {
  Server server({"", "", "", "", "", "", "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nlast"});
  std::vector<Ref<HttpRequest>> requests;
  for (int i = 0; i < 7; ++i) {
    requests.push_back(Make<HttpRequest>(server.url));
    // The six silent answers use up this time. If the seventh request's time ran from Send, it
    // would be over together with theirs.
    requests.back()->message.timeout = 0.3;
    requests.back()->Send();
  }
  Wait(*requests.back());
  EXPECT_TRUE(requests.front()->IsDone());
  EXPECT_EQ(requests.back()->Answer().body, "last") << "its time counts from its turn";
}

TEST_F(HttpTest, RefusesLongAnswersAndNonsense) {
  Server server({"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n123456789", "nonsense"});
  auto request = Make<HttpRequest>(server.url);
  request->message.maxAnswerSize = 8;
  request->Send();
  Wait(*request);
  EXPECT_EQ(request->State(), HttpState::FAILED);
  EXPECT_EQ(request->Answer().error, "the answer is too long");
  request->Send();
  Wait(*request);
  EXPECT_EQ(request->State(), HttpState::FAILED);
  // Nobody listens on the port any more, so the third try can't even connect.
  server.Stop();
  request->Send();
  Wait(*request);
  EXPECT_EQ(request->State(), HttpState::FAILED);
  EXPECT_FALSE(request->Answer().error.empty());
}

TEST_F(HttpTest, ConnectingHasATimeoutOfItsOwn) {
  // A full backlog leaves the next one connecting.
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof(address);
  bind(listener, reinterpret_cast<sockaddr*>(&address), size);
  listen(listener, 0);
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  // Nobody accepts here, so these fill the queue. They don't block, as those that find no room
  // would hold up the test itself.
  std::vector<int> fillers(4);
  for (int& filler : fillers) {
    filler = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    connect(filler, reinterpret_cast<sockaddr*>(&address), size);
  }
  auto request = Make<HttpRequest>("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)));
  request->message.connectTimeout = 0.05;
  request->Send();
  Wait(*request);
  EXPECT_EQ(request->State(), HttpState::CONNECTION_TIMED_OUT);
  for (int filler : fillers) {
    close(filler);
  }
  close(listener);
}

TEST(ScriptedHttp, ARequestIsSentAgainFromItsOwnHandler) {
  TestEngine test;
  int asked = 0;
  test.http.script = [&](const HttpMessage&) {
    // The first two sendings time out and the third succeeds, which gives "again again fine".
    return ++asked < 3 ? ScriptedHttp::Ended(HttpState::TIMED_OUT) : ScriptedHttp::Ok("fine");
  };
  std::string heard;
  auto request = Make<HttpRequest>("https://host/boot");
  request->DoneEvent += [&](HttpRequest& done) {
    heard += done.Answer().IsSuccess() ? done.Answer().body : "again ";
    if (!done.Answer().IsSuccess()) {
      done.Send();
    }
  };
  request->Send();
  // The script knows its answer at once, yet the handler hears of it only when time goes on.
  EXPECT_EQ(heard, "");
  test.Advance(1);
  EXPECT_EQ(heard, "again again fine");
  EXPECT_EQ(test.http.sent.size(), 3);
}

}  // namespace
