/*
 * Plays a small feature through without a server: the tests answer or lose requests through the
 * tokens that the service keeps, then read the rows of the view or the notes of a controller.
 * MvcTest covers the whole chain from a tap to the redrawn row, and ControllerTest takes
 * FoxController alone, with hooks that a test fills in, to end it at awkward moments. Dropping a
 * token only posts the news, so a frame or RunPosted has to come before the login that should make
 * up for the loss.
 */
#include <gmock/gmock.h>

#include "engine/MainThread.h"
#include "tests/engine/CanvasFixture.h"
#include "tests/framework/PetsSample.h"

COMPONENT(pets::PetsView);

using namespace pets;
using testing::ElementsAre;

namespace {

/// The feature's owner.
class MvcTest : public CanvasFixture {
 protected:
  ~MvcTest() override { End(); }

  // The mediator goes first, so the view no longer listens when the controller cancels a busy
  // request and raises StopRequestEvent. Has to stand a second call, as LeavesNothingBehind ends
  // the feature before the destructor does.
  void End() {
    mediator->Dispose();
    controller->End();
  }
  void AnswerList() { service->list->Complete(std::make_shared<PetsAns>(PetsAns{{{"Rex", 0}, {"Tom", 0}}})); }
  void LoseLine() {
    // The two tokens differ in type, so both are taken as OpToken<>. One is null until its
    // question is first asked, and dropping one that already has its answer must change nothing.
    for (const Ref<OpToken<>>& token : {Ref<OpToken<>>(service->list), Ref<OpToken<>>(service->feed)}) {
      if (token) {
        token->Drop();
      }
    }
  }
  void Tap(std::string_view text) {
    for (const auto& pet : view->GetObject().AllBelow<Text>()) {
      if (pet->GetText().starts_with(text)) {
        engine.StepFrame();
        finger.Tap(*pet);
      }
    }
  }
  std::vector<std::string> Seen() {
    std::vector<std::string> seen;
    for (const auto& pet : view->GetObject().AllBelow<Text>()) {
      seen.push_back(pet->GetText());
    }
    return seen;
  }

  // The order of declaration matters: the controller is made from model, events and service, and
  // the mediator from the controller.
  Ref<PetsService> service = Make<PetsService>();
  Ref<PetsModel> model = Make<PetsModel>(nullptr);
  Ref<PetsEvents> events = Make<PetsEvents>();
  Ref<PetsController> controller = Make<PetsController>(model, events, service);
  Ref<PetsView> view = Show<PetsView>(PetsView::TEMPLATE);
  Ref<PetsViewMediator> mediator = Make<PetsViewMediator>(view, model, events, controller);
};

TEST_F(MvcTest, ShowsWhatTheServerAnswers) {
  controller->Run();
  AnswerList();
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));

  Tap("Tom");
  EXPECT_EQ(service->sent, 2);
  // The first tap raised StartRequestEvent, which the mediator ties to SetWaiting(true), so the
  // CanvasGroup lets no second tap through.
  Tap("Tom");
  EXPECT_EQ(service->sent, 2) << "nothing can be pressed until the answer";
  // The errorCode is 0 by default, which counts as success, so Tom goes from 0 to 1.
  service->feed->Complete(std::make_shared<FeedAns>());
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 1"));
  engine.Advance(0.5);
  Tap("Tom");
  EXPECT_EQ(service->sent, 3);

  service->PetLeftEvent("Rex");
  EXPECT_THAT(Seen(), ElementsAre("Tom 1"));
}

TEST_F(MvcTest, EndsTheWaitForARequestThatWasLost) {
  controller->Run();
  AnswerList();
  Tap("Tom");
  LoseLine();
  engine.StepFrame();
  RequestOwners::TellLoggedIn();
  // List 1, feeding 2, list again 3: the lost feeding itself is not sent a second time.
  EXPECT_EQ(service->sent, 3) << "whether he was fed is seen from the list";
  service->list->Complete(std::make_shared<PetsAns>(PetsAns{{{"Tom", 1}}}));
  EXPECT_THAT(Seen(), ElementsAre("Tom 1"));
  Tap("Tom");
  EXPECT_EQ(service->sent, 4);
}

TEST_F(MvcTest, AsksAgainForFirstDataThatWasLost) {
  controller->Run();
  LoseLine();
  engine.StepFrame();
  EXPECT_EQ(service->sent, 1);
  RequestOwners::TellLoggedIn();
  // The request of the first login is still under way, so the second login adds none: 1 lost and 1
  // repeated make 2.
  RequestOwners::TellLoggedIn();
  EXPECT_EQ(service->sent, 2);
  AnswerList();
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
}

TEST_F(MvcTest, LeavesNothingBehind) {
  controller->Run();
  AnswerList();
  Tap("Tom");
  End();
  // The one reference is the fixture's own field; more would mean that a listener or handler still
  // holds the object.
  for (const Object* ended : {static_cast<Object*>(controller.Get()), static_cast<Object*>(mediator.Get()),
                              static_cast<Object*>(events.Get()), static_cast<Object*>(model.Get())}) {
    EXPECT_EQ(ended->RefCount(), 1);
  }
  EXPECT_EQ(service->feed->Status(), OpTokenStatus::CANCELLED);
}

TEST_F(MvcTest, StopCancelsRequestsAndRunAsksAnew) {
  controller->Run();
  controller->Run();
  EXPECT_EQ(service->sent, 1);
  // Kept apart because the next Run puts a new token into service->list.
  auto first = service->list;
  controller->Stop();
  EXPECT_EQ(first->Status(), OpTokenStatus::CANCELLED);
  service->PetLeftEvent("Rex");
  controller->Run();
  AnswerList();
  controller->Stop();
  EXPECT_FALSE(controller->IsInit());
  EXPECT_EQ(service->list->Status(), OpTokenStatus::COMPLETE)
      << "an answered request is no longer its concern";
}

TEST_F(MvcTest, AViewMayComeLaterAndGo) {
  controller->Run();
  mediator->SetView(nullptr);
  AnswerList();
  EXPECT_THAT(Seen(), ElementsAre());
  // SetupView ends by drawing the model, so the rows appear without a new event.
  mediator->SetView(view);
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
  mediator->SetView(Show<PetsView>(PetsView::TEMPLATE));
  view->FeedClickedEvent("Tom");
  EXPECT_FALSE(service->feed);
}

TEST_F(MvcTest, AHiddenTabHearsNothingUntilItHasEventsAgain) {
  controller->Run();
  AnswerList();
  mediator->SetEvents(nullptr);
  // The controller still holds the first events and takes Rex out of the model; the view just does
  // not hear of it.
  service->PetLeftEvent("Rex");
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
  const auto others = Make<PetsEvents>();
  // New events bring no redraw of their own: the rows stay as they were until PetsChangedEvent is
  // raised on these.
  mediator->SetEvents(others);
  events->PetsChangedEvent();
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
  others->PetsChangedEvent();
  EXPECT_THAT(Seen(), ElementsAre("Tom 0"));
  EXPECT_EQ(others->RefCount(), 2);
  mediator->SetView(nullptr);
  EXPECT_TRUE(others->PetsChangedEvent.IsEmpty());
}

TEST_F(MvcTest, UnboundItKeepsItsObjectsAndHearsNothing) {
  controller->Run();
  AnswerList();
  mediator->Unbind();
  service->PetLeftEvent("Rex");
  view->FeedClickedEvent("Tom");
  // The controller still runs, so the model has lost Rex by now. Were the view set up again here,
  // it would show "Tom 0" alone.
  mediator->SetView(view);
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
  EXPECT_EQ(service->sent, 1);
  EXPECT_TRUE(mediator->Model() && mediator->Events() && mediator->Controller() && mediator->View());
}

TEST_F(MvcTest, AMediatorThatFailsAsItBeginsHearsNothing) {
  struct Failing : AbstractCozyViewMediator<PetsModel, PetsEvents, PetsController, PetsView> {
    using AbstractCozyViewMediator::AbstractCozyViewMediator;
    // This listener is already in place when SetupView throws, so the failure has to take it off
    // again, or the event below would reach Hear.
    void SetupEvents(const Ref<PetsEvents>& own) override {
      Listen(own, &PetsEvents::PetsChangedEvent, {this, &Failing::Hear});
    }
    void SetupView(const Ref<PetsView>&) override { throw std::runtime_error("no view"); }
    void Hear() { ADD_FAILURE(); }
  };
  EXPECT_THROW(Make<Failing>(view, model, events, controller), std::runtime_error);
  events->PetsChangedEvent();
}

TEST_F(MvcTest, WindowsBindMediatorsOfUnknownClass) {
  IViewMediator<>& any = *mediator;
  // A PetsModel is no PetsView, so the untyped setter refuses it and the mediator keeps the view
  // it had.
  EXPECT_THROW(any.SetView(model), std::bad_cast);
  EXPECT_EQ(any.View(), view);
  any.SetView(nullptr);
  EXPECT_FALSE(mediator->View());
  any.Dispose();
  EXPECT_FALSE(any.Model() || any.Events() || any.Controller());
}

/// Does in its hooks what the test wants.
class FoxController final : public AbstractController<PetsModel, PetsEvents> {
 public:
  FoxController(Ref<PetsModel> model, Ref<PetsEvents> events, Ref<PetsService> service)
      : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}

  /// A fox is a pet of its own: the getter is narrowed.
  PetsModel& Model() const { return *AbstractController::Model(); }
  Ref<AnswerToken<FeedAns>> Feed() { return AddBusyRequestToken(_service->Feed("Fox")); }
  // A cancel counts as a fault too, so Stop itself sets off the next question.
  void FeedUntilFed() { Feed()->AddFaultHandler({this, &FoxController::FeedUntilFed}); }
  Ref<AnswerToken<FeedAns>> Ask(const std::string& what) {
    Note(what);
    // The second argument is what a login calls for a lost question, with the same words bound. As
    // Ask notes them first, heard also shows the order of the repeats.
    return AddRequestToken(_service->Feed(what), {this, &FoxController::Ask, what});
  }
  void Note(const std::string& what) { heard.push_back(what); }
  void EndAndListen() {
    End();
    Listen(_service, &PetsService::PetLeftEvent, {this, &FoxController::Note});
  }

  std::function<void(FoxController&)> whenRun = [](auto&) {};
  std::function<void(FoxController&)> whenStopped = [](auto&) {};
  std::vector<std::string> heard;

 private:
  void HandleRun() override {
    Listen(_service, &PetsService::PetLeftEvent, {this, &FoxController::Note});
    whenRun(*this);
  }
  void HandleStop() override {
    heard.emplace_back("stopped");
    whenStopped(*this);
  }
  void HandleLoggedInAgain() override { heard.emplace_back("logged in again"); }

  const Ref<PetsService> _service;
};

struct ControllerTest : testing::Test {
  // A test may have given fox away, hence the check. Posted work would outlive the test, so what
  // is left of it is dropped.
  ~ControllerTest() override {
    if (fox) {
      fox->End();
    }
    MainThread::DropPosted();
  }

  struct Waits : Object {
    void Count(int by) { count += by; }
    int count = 0;
  };

  Ref<PetsService> service = Make<PetsService>();
  Ref<PetsEvents> events = Make<PetsEvents>();
  Ref<FoxController> fox = Make<FoxController>(Make<PetsModel>(nullptr), events, service);
};

TEST_F(ControllerTest, ViewsWaitForTheLastOfSeveralAnswers) {
  const auto waits = Make<Waits>();
  events->StartRequestEvent += {waits, &Waits::Count, 1};
  events->StopRequestEvent += {waits, &Waits::Count, -1};
  const auto answer = std::make_shared<FeedAns>();
  const auto first = fox->Feed();
  const auto second = fox->Feed();
  EXPECT_EQ(waits->count, 1);
  first->Complete(answer);
  EXPECT_EQ(waits->count, 1) << "the second is still under way";
  second->Fail();
  EXPECT_EQ(waits->count, 0);

  // The loss is told in RunPosted, when another feeding is already out, and the wait has to go on
  // for that one.
  fox->Feed()->Drop();
  fox->Feed();
  MainThread::RunPosted();
  EXPECT_EQ(waits->count, 1) << "one was lost, one is under way";
  service->feed->Complete(answer);
  EXPECT_EQ(waits->count, 0);
}

TEST_F(ControllerTest, ARunThatFailsLeavesNothingBehind) {
  fox->whenRun = [](FoxController& self) {
    self.Feed();
    throw std::runtime_error("no fox");
  };
  EXPECT_THROW(fox->Run(), std::runtime_error);
  EXPECT_EQ(service->feed->Status(), OpTokenStatus::CANCELLED);
  fox->whenRun = [](auto&) {};
  fox->Run();
  service->PetLeftEvent("Rex");
  // Heard once: a listener left over from the failed run would have noted Rex a second time.
  EXPECT_THAT(fox->heard, ElementsAre("Rex"));
}

TEST_F(ControllerTest, MayEndItselfInsideAnyOfItsEvents) {
  fox->Run();
  // Stop cancels this feeding, which calls EndAndListen, and its hook calls End as well, so the
  // controller is ended twice from inside Stop. Even so "stopped" is noted once, and listening
  // after the end has no effect.
  fox->Feed()->AddFaultHandler({fox, &FoxController::EndAndListen});
  fox->whenStopped = [](FoxController& self) { self.End(); };
  fox->Stop();
  service->PetLeftEvent("Rex");
  EXPECT_THAT(fox->heard, ElementsAre("stopped"));
}

TEST_F(ControllerTest, WhoeverHearsOfItsEndMayHoldItAlone) {
  struct Owner : Object {
    void LetGo() { fox = nullptr; }
    Ref<FoxController> fox;
  };
  const auto owner = Make<Owner>();
  // Dispose raises StopRequestEvent for the feeding under way, and LetGo then gives up the last
  // reference while Dispose is still at work, so the controller has to stay alive until that
  // returns.
  events->StopRequestEvent += {owner, &Owner::LetGo};
  fox->Feed();
  FoxController& ended = *fox;
  owner->fox = std::exchange(fox, nullptr);
  ended.Dispose();
  EXPECT_FALSE(owner->fox);
  EXPECT_EQ(events->RefCount(), 1);
}

TEST_F(ControllerTest, StopEndsWhoAsksAgainAfterEachFault) {
  fox->Run();
  fox->FeedUntilFed();
  fox->Stop();
  // One from the first call and one from the fault handler inside Stop. When that second token
  // fails, no third may follow, or the chain would never end.
  EXPECT_EQ(service->sent, 2);
  service->feed->Fail();
  EXPECT_EQ(service->sent, 2);
}

TEST_F(ControllerTest, AsksLostQuestionsAgainAsTheyWereLastAsked) {
  RequestOwners::TellLoggedIn();
  fox->Run();
  const auto answered = fox->Ask("answered");
  const auto cancelled = fox->Ask("cancelled");
  const auto regretted = fox->Ask("regretted");
  const std::vector lost = {fox->Ask("a"), fox->Ask("b"), fox->Ask("a"), regretted};
  answered->Complete(std::make_shared<FeedAns>());
  cancelled->Cancel();
  for (const auto& token : lost) {
    token->Drop();
  }
  MainThread::RunPosted();
  // Cancelled after its loss was told, so the login has to leave it out.
  regretted->Cancel();
  fox->heard.clear();
  RequestOwners::TellLoggedIn();
  // "a" was lost twice but is repeated once, at the place of its latest asking and so after "b".
  // The controller's own hook comes before the repeats.
  EXPECT_THAT(fox->heard, ElementsAre("logged in again", "b", "a"));
  service->feed->Drop();
  MainThread::RunPosted();
  fox->Stop();
  fox->heard.clear();
  RequestOwners::TellLoggedIn();
  EXPECT_THAT(fox->heard, ElementsAre());
}

TEST_F(ControllerTest, HearsOfEachLaterLoginWhileItRuns) {
  RequestOwners::TellLoggedIn();
  fox->Run();
  RequestOwners::TellLoggedIn();
  RequestOwners::TellLoggedIn();
  fox->Stop();
  RequestOwners::TellLoggedIn();
  // Of the four logins, the one before Run and the one after Stop go unheard.
  EXPECT_THAT(fox->heard, ElementsAre("logged in again", "logged in again", "stopped"));
}

}  // namespace
