/*
 * Drives a subclass of AbstractHTTPService against a scripted engine and looks at what reaches
 * test.http.sent. Service() ties it to the fixture's Tokens, so a test sets delay or isBroken
 * there before it calls Post(). The recorded headers then show whether a token was fetched, waited
 * for or left out.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "net/AbstractHTTPService.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

struct Tokens final : Object, IAuthTokenSource {
  Task<std::string> GetToken() override {
    // Without a delay nothing is awaited, so a test may look at the sent requests right after
    // Post().
    if (delay > 0) {
      co_await Seconds(delay);
    }
    if (isBroken) {
      throw std::runtime_error("no token");
    }
    // The count is raised before use: the first token is key1, the second key2.
    co_return "key" + std::to_string(++given);
  }

  double delay = 0;
  bool isBroken = false;
  int given = 0;
};

class Letters final : public AbstractHTTPService {
 public:
  using AbstractHTTPService::AbstractHTTPService;

  Ref<HttpRequest> Post() {
    auto request = CreatePost(Uri());
    Send(request);
    return request;
  }

 private:
  void SetupHeaders(HttpRequest& request) override { request.message.headers.emplace_back("Kind", "letter"); }
};

class HttpServiceTest : public testing::Test {
 protected:
  Ref<Letters> Service(const std::string& uri = "https://post.test/") {
    return Make<Letters>(uri, tokens, 10);
  }

  TestEngine test;
  Ref<Tokens> tokens = Make<Tokens>();
};

TEST_F(HttpServiceTest, EachRequestCarriesATokenOfItsOwn) {
  const auto service = Service();
  service->Post();
  service->Post();
  ASSERT_EQ(test.http.sent.size(), 2);
  EXPECT_EQ(test.http.sent[0].method, "POST");
  EXPECT_EQ(test.http.sent[0].timeout, 10);
  // ElementsAre fixes the order too: what SetupHeaders() adds stands before the token.
  EXPECT_THAT(test.http.sent[0].headers,
              ElementsAre(Pair("Kind", "letter"), Pair("Authorization", "Bearer \"key1\"")));
  EXPECT_THAT(test.http.sent[1].headers, Contains(Pair("Authorization", "Bearer \"key2\"")));
}

TEST_F(HttpServiceTest, ARequestWaitsForALateToken) {
  tokens->delay = 1;
  Service()->Post();
  EXPECT_THAT(test.http.sent, IsEmpty());
  test.Advance(1.1);
  ASSERT_EQ(test.http.sent.size(), 1);
  EXPECT_THAT(test.http.sent[0].headers, Contains(Pair("Authorization", "Bearer \"key1\"")));
}

TEST_F(HttpServiceTest, WithoutATokenTheServerDecides) {
  tokens->isBroken = true;
  Service()->Post();
  // A failing token source does not hold the request back; it goes out without Authorization, and
  // the exception is logged.
  ASSERT_EQ(test.http.sent.size(), 1);
  EXPECT_THAT(test.http.sent[0].headers, ElementsAre(Pair("Kind", "letter")));
  EXPECT_EQ(test.log.back().kind, Log::Kind::EXCEPTION);
}

TEST_F(HttpServiceTest, ATokenGoesOnlyWhereNobodyElseReadsIt) {
  const std::pair<const char*, bool> cases[] = {
      {"https://post.test/", true},
      {"http://localhost:80/", true},
      {"http://127.0.0.1:8080/", true},
      {"http://[::1]/", true},
      {"http://post.test/", false},
      {"http://localhost.post.test/", false},
      {"http://localhost@post.test/", false},
      {"ftp://localhost/", false},
      {"", false},
  };
  for (const auto& [uri, isSent] : cases) {
    test.http.sent.clear();
    Service(uri)->Post();
    ASSERT_EQ(test.http.sent.size(), 1) << uri;
    EXPECT_EQ(test.http.sent[0].url, isSent ? uri : "") << uri;
    EXPECT_EQ(test.http.sent[0].headers.size(), isSent ? 2 : 0) << uri;
  }
}

}  // namespace
