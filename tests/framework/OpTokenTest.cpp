/*
 * Pins down what handlers may rely on when a token ends by an answer, a failure, a cancel, a loss
 * or its disposal. Consumer writes down what reaches it, so the tests compare plain lists of words
 * in order. Complete, Fail and Cancel call handlers at once, while the news of a dropped token
 * waits for MainThread::RunPosted and goes to the owner of the handlers. The later tests build on
 * this with awaiting tasks, the repository and the storage.
 */
#include <gmock/gmock.h>

#include "engine/MainThread.h"
#include "framework/Completed.h"
#include "framework/OpTokenRepository.h"
#include "framework/OpTokenStorage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Token = OpToken<int, std::string>;

// Being an IRequestOwner as well as an Object, it can be told of lost requests and of the next
// login. HandleNamed takes the plain OpToken<>, so it serves for results, faults and cancels
// alike.
struct Consumer : Object, IRequestOwner {
  void HandleResult(Token& token) { heard.push_back("result " + std::to_string(token.Result())); }
  void HandleFault(Token& token) { heard.push_back("fault " + token.Fault()); }
  void HandleNamed(OpToken<>&, std::string name) { heard.push_back(name); }
  void RequestsDropped() override { heard.push_back("dropped"); }
  void LoggedInAgain() override { heard.push_back("logged in"); }

  std::vector<std::string> heard;
};

class OpTokenTest : public testing::Test {
 protected:
  ~OpTokenTest() override { MainThread::DropPosted(); }

  Ref<Consumer> consumer = Make<Consumer>();
  Ref<Token> token = Make<Token>(7);
};

TEST_F(OpTokenTest, CallsHandlersOnceInOrder) {
  token->AddResultHandler({consumer, &Consumer::HandleNamed, std::string("first")});
  // The same object and method added twice count as one handler, so "result 5" is heard once. The
  // second outcome, 6, is ignored.
  token->AddResultHandler({consumer, &Consumer::HandleResult})
      ->AddResultHandler({consumer, &Consumer::HandleResult});
  token->AddResultHandler([this](auto& ended) { consumer->heard.push_back(std::to_string(ended.Result())); });
  token->Complete(5);
  token->Complete(6);
  EXPECT_THAT(consumer->heard, ElementsAre("first", "result 5", "5"));
}

TEST_F(OpTokenTest, RunsLateHandlersByOutcome) {
  struct Case {
    std::function<void(Token&)> end;
    std::vector<std::string> heard;
  };
  // What a handler hears that is added after the end. A result handler that comes late runs after
  // a failure or a cancel too, with the result still 0, and the fault handler follows it; one that
  // was there before a cancel is not called, as CancelReachesFaultHandlersOnly shows. A token that
  // still runs calls neither.
  const Case cases[] = {
      {[](Token&) {}, {}},
      {[](Token& ended) { ended.Complete(5); }, {"result 5"}},
      {[](Token& ended) { ended.Fail("no"); }, {"result 0", "fault no"}},
      {[](Token& ended) { ended.Cancel(); }, {"result 0", "fault "}},
  };
  for (const Case& test : cases) {
    auto late = Make<Token>();
    late->Run();
    test.end(*late);
    consumer->heard.clear();
    late->AddHandlers({consumer, &Consumer::HandleResult}, {consumer, &Consumer::HandleFault});
    EXPECT_EQ(consumer->heard, test.heard) << late->ToString();
    late->Dispose();
  }
}

TEST_F(OpTokenTest, CancelReachesFaultHandlersOnly) {
  token->AddResultHandler({consumer, &Consumer::HandleResult});
  token->AddFaultHandler({consumer, &Consumer::HandleFault});
  token->SetCancelHandler({consumer, &Consumer::HandleNamed, std::string("cancel")});
  token->Cancel();
  EXPECT_THAT(consumer->heard, ElementsAre("cancel", "fault "));
}

TEST_F(OpTokenTest, ACancelHandlerMayKeepTheFaultHandlersOut) {
  token->AddFaultHandler({consumer, &Consumer::HandleFault});
  // The cancel handler runs before the fault handlers, so disposing of the token there keeps them
  // from being called.
  token->SetCancelHandler({token, &Token::Dispose});
  token->Cancel();
  EXPECT_THAT(consumer->heard, IsEmpty());
}

TEST_F(OpTokenTest, HandlersMayRemoveThemselvesAndThrow) {
  struct Leaver : Consumer {
    void Leave(Token& token) {
      token.RemoveResultHandler({this, &Leaver::Leave});
      throw std::runtime_error("left");
    }
  };
  auto leaver = Make<Leaver>();
  token->AddResultHandler({leaver, &Leaver::Leave});
  token->AddResultHandler({consumer, &Consumer::HandleResult});
  // The exception passes through Complete to the caller, yet the status is set and the handlers
  // are released.
  EXPECT_THROW(token->Complete(5), std::runtime_error);
  EXPECT_EQ(token->Status(), OpTokenStatus::COMPLETE);
  EXPECT_EQ(leaver->RefCount(), 1) << "the outcome lets go of the handlers";
}

TEST_F(OpTokenTest, HandlersMayLetGoOfTheToken) {
  struct Holder : Object {
    void LetGo(Token&) { token = nullptr; }
    Ref<Token> token = Make<Token>();
  };
  auto late = Make<Holder>();
  late->token->Complete(1);
  // The token has already ended, so LetGo runs inside AddResultHandler and gives up the holder's
  // reference. The chained call still needs a living token, which the returned value has to
  // provide.
  late->token->AddResultHandler({late, &Holder::LetGo})->AddFaultHandler({late, &Holder::LetGo});
  auto early = Make<Holder>();
  early->token->AddResultHandler({early, &Holder::LetGo});
  early->token->Complete(1);
  EXPECT_FALSE(late->token || early->token);
}

TEST_F(OpTokenTest, OwnersOfDroppedTokensAreToldOnceAfterAll) {
  auto other = Make<Token>();
  for (const auto& lost : {token, other}) {
    lost->Run();
    lost->AddHandlers({consumer, &Consumer::HandleResult}, {consumer, &Consumer::HandleFault});
  }
  token->Drop();
  other->Drop();
  // An answer that comes after the loss is ignored: no handler hears it, now or later.
  token->Complete(5);
  EXPECT_THAT(consumer->heard, IsEmpty());
  MainThread::RunPosted();
  EXPECT_THAT(consumer->heard, ElementsAre("dropped"));
  RequestOwners::TellLoggedIn();
  RequestOwners::TellLoggedIn();
  // Two lost tokens of one owner make one "dropped", and the second login is not told, as the
  // first has settled the matter.
  EXPECT_THAT(consumer->heard, ElementsAre("dropped", "logged in"));
}

TEST_F(OpTokenTest, OwnerOfARequestOnAClosedLineIsToldToo) {
  token->Run();
  token->Drop();
  token->AddResultHandler({consumer, &Consumer::HandleResult});
  MainThread::RunPosted();
  EXPECT_THAT(consumer->heard, ElementsAre("dropped"));
}

// Both references are taken by value, so the waiting task keeps token and consumer alive after the
// caller's statement is over.
Task<bool> Await(Ref<Token> token, Ref<Consumer> consumer) {
  const bool isCompleted = co_await Completed(token);
  consumer->heard.push_back(isCompleted ? "completed" : "lost");
  co_return isCompleted;
}

TEST_F(OpTokenTest, AwaitingTasksWakeWhateverHappens) {
  const std::pair<std::function<void(Token&)>, std::string> cases[] = {
      {[](Token& ended) { ended.Complete(1); }, "completed"},
      {[](Token& ended) { ended.Fail("no"); }, "lost"},
      {[](Token& ended) { ended.Cancel(); }, "lost"},
      {[](Token& ended) { ended.Drop(); }, "lost"},
      {[](Token& ended) { ended.Dispose(); }, "lost"},
  };
  for (const auto& [end, heard] : cases) {
    for (bool isEndedBefore : {false, true}) {
      auto awaited = Make<Token>();
      consumer->heard.clear();
      if (isEndedBefore) {
        end(*awaited);
      }
      Routine::Start(Await(awaited, consumer));
      // The flag is compared as a number: a token that ended before gives 1 entry at once, one
      // still open gives 0.
      EXPECT_EQ(consumer->heard.size(), isEndedBefore);
      if (!isEndedBefore) {
        end(*awaited);
      }
      MainThread::RunPosted();
      EXPECT_THAT(consumer->heard, ElementsAre(heard));
      // The finished task and its handlers have let go of the token.
      EXPECT_EQ(awaited->RefCount(), 1);
    }
  }
  Ref<Routine> stopped = Routine::Start(Await(token, consumer));
  consumer->heard.clear();
  // A stopped routine must not wake when its token completes afterwards.
  stopped->Stop();
  token->Complete(1);
  EXPECT_THAT(consumer->heard, IsEmpty());
}

TEST_F(OpTokenTest, RepositoryCancelsAllWhileHandlersChangeIt) {
  struct Remover : Object {
    explicit Remover(OpTokenRepository& tokens) : repository(tokens) {}
    void Remove(Token& token) { repository.Remove(token); }
    // A plain reference, so the repository is declared before the remover in the test and outlives
    // it.
    OpTokenRepository& repository;
  };
  OpTokenRepository repository;
  auto remover = Make<Remover>(repository);
  std::vector<Ref<Token>> tokens;
  for (int i = 0; i < 4; ++i) {
    repository.Add(tokens.emplace_back(Make<Token>()));
    tokens[i]->AddFaultHandler({consumer, &Consumer::HandleNamed, std::to_string(i)});
  }
  // Takes token 1 out of the repository while Cancel walks through it; tokens 2 and 3 must still
  // get their turn.
  tokens[1]->AddFaultHandler({remover, &Remover::Remove});
  repository.Cancel();
  EXPECT_THAT(consumer->heard, ElementsAre("0", "1", "2", "3"));
  EXPECT_TRUE(repository.IsEmpty());
}

TEST_F(OpTokenTest, RepositoryFindsByTheVeryIndexObject) {
  OpTokenRepository repository;
  auto byObject = Make<Token>(consumer);
  repository.Add(token);
  repository.Add(byObject);
  EXPECT_EQ(repository.TryGet(consumer), byObject);
  // A new Consumer is just as empty as the first, but it is another object and so finds nothing.
  EXPECT_EQ(repository.TryGet(Make<Consumer>()), nullptr);
}

TEST_F(OpTokenTest, StorageSharesATokenUntilItsOutcome) {
  auto storage = Make<OpTokenStorage<std::string, int>>();
  const std::function<void(OpToken<int>&)> ends[] = {
      [](auto& ended) { ended.Complete(1); }, [](auto& ended) { ended.Fail(); },
      [](auto& ended) { ended.Cancel(); }, [](auto& ended) { ended.Drop(); }};
  for (const auto& end : ends) {
    auto shared = storage->GetToken("key");
    shared->Run();
    EXPECT_EQ(storage->GetToken("key"), shared);
    end(*shared);
    // The test still holds the ended token, so a new one cannot have its address by chance and the
    // comparison can be relied on.
    EXPECT_NE(storage->GetToken("key"), shared);
  }
  storage->Dispose();
}

TEST_F(OpTokenTest, DescribesItselfForTheLog) {
  // Empty fields keep the blanks around them, so the double spaces belong to the expected text.
  EXPECT_EQ(token->ToString(),
            "OpToken[index: 7 status: IDLE result: 0 fault:  faultHandlers:  resultHandlers:  ]");
}

}  // namespace
