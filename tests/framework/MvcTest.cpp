#include <gmock/gmock.h>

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

  void End() {
    mediator->Dispose();
    controller->End();
  }
  void AnswerList() { service->list->Complete(std::make_shared<PetsAns>(PetsAns{{"Rex", "Tom"}})); }
  void LoseLine() {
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
  Tap("Tom");
  EXPECT_EQ(service->sent, 2) << "nothing can be pressed until the answer";
  service->feed->Complete(std::make_shared<FeedAns>());
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 1"));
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
  EXPECT_EQ(service->sent, 2) << "only first data is asked for again";
  Tap("Tom");
  EXPECT_EQ(service->sent, 3);
}

TEST_F(MvcTest, AsksAgainForFirstDataThatWasLost) {
  controller->Run();
  LoseLine();
  engine.StepFrame();
  EXPECT_EQ(service->sent, 1);
  RequestOwners::TellLoggedIn();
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
  mediator->SetView(view);
  EXPECT_THAT(Seen(), ElementsAre("Rex 0", "Tom 0"));
  mediator->SetView(Show<PetsView>(PetsView::TEMPLATE));
  view->FeedClickedEvent("Tom");
  EXPECT_FALSE(service->feed);
}

TEST_F(MvcTest, WindowsBindMediatorsOfUnknownClass) {
  IViewMediator<>& any = *mediator;
  EXPECT_THROW(any.SetView(model), std::bad_cast);
  EXPECT_EQ(any.View(), view);
  any.SetView(nullptr);
  EXPECT_FALSE(mediator->View());
  any.Dispose();
  EXPECT_FALSE(any.Model() || any.Events() || any.Controller());
}

}  // namespace
