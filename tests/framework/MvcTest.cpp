#include <gtest/gtest.h>

#include "engine/MainThread.h"
#include "tests/framework/PetsSample.h"

using namespace pets;

namespace {

/// What the feature's creator does.
struct Pets {
  Ref<PetsService> service = Make<PetsService>();
  Ref<PetsModel> model = Make<PetsModel>(nullptr);
  Ref<PetsEvents> events = Make<PetsEvents>();
  Ref<PetsController> controller = Make<PetsController>(model, events, service);
  Ref<PetsView> view = Make<PetsView>();
  Ref<PetsViewMediator> mediator = Make<PetsViewMediator>(view, model, events, controller);

  ~Pets() {
    controller->Stop();
    model->Dispose();
    controller->Dispose();
    mediator->Dispose();
  }
  void AnswerList() { service->list->Complete(std::make_shared<PetsAns>(PetsAns{{"Rex", "Tom"}})); }
  void LoseLine() {
    for (const Ref<OpToken<>>& token : {Ref<OpToken<>>(service->list), Ref<OpToken<>>(service->feed)}) {
      if (token) {
        token->Drop();
      }
    }
  }
};

TEST(Mvc, ShowsWhatTheServerAnswers) {
  Pets pets;
  pets.controller->Run();
  pets.AnswerList();
  EXPECT_EQ(pets.view->text, "Rex:0 Tom:0 ");

  pets.view->FeedClickedEvent("Tom");
  EXPECT_TRUE(pets.view->isWaiting);
  pets.service->feed->Complete(std::make_shared<FeedAns>());
  EXPECT_FALSE(pets.view->isWaiting);
  EXPECT_EQ(pets.view->text, "Rex:0 Tom:1 ");

  pets.service->PetLeftEvent("Rex");
  EXPECT_EQ(pets.view->text, "Tom:1 ");
}

TEST(Mvc, EndsTheWaitForARequestThatWasLost) {
  Pets pets;
  pets.controller->Run();
  pets.AnswerList();
  pets.view->FeedClickedEvent("Tom");
  pets.LoseLine();
  EXPECT_TRUE(pets.view->isWaiting);
  MainThread::RunPosted();
  EXPECT_FALSE(pets.view->isWaiting);
  RequestOwners::TellLoggedIn();
  EXPECT_EQ(pets.service->sent, 2) << "only first data is asked for again";
}

TEST(Mvc, AsksAgainForFirstDataThatWasLost) {
  Pets pets;
  pets.controller->Run();
  pets.LoseLine();
  MainThread::RunPosted();
  EXPECT_EQ(pets.service->sent, 1);
  RequestOwners::TellLoggedIn();
  RequestOwners::TellLoggedIn();
  EXPECT_EQ(pets.service->sent, 2);
  pets.AnswerList();
  EXPECT_EQ(pets.view->text, "Rex:0 Tom:0 ");
}

TEST(Mvc, LeavesNothingBehind) {
  const auto before = LiveObjects();
  {
    Pets pets;
    pets.controller->Run();
    pets.view->FeedClickedEvent("Tom");
  }
  EXPECT_EQ(LiveObjects(), before);
}

TEST(Mvc, StopCancelsRequestsAndRunAsksAnew) {
  Pets pets;
  pets.controller->Run();
  pets.controller->Run();
  EXPECT_EQ(pets.service->sent, 1);
  auto first = pets.service->list;
  pets.controller->Stop();
  EXPECT_EQ(first->Status(), OpTokenStatus::CANCELLED);
  pets.service->PetLeftEvent("Rex");
  pets.controller->Run();
  pets.AnswerList();
  pets.controller->Stop();
  EXPECT_FALSE(pets.controller->IsInit());
  EXPECT_EQ(pets.service->list->Status(), OpTokenStatus::COMPLETE)
      << "an answered request is no longer its concern";
}

TEST(Mvc, ReplacedViewIsLetGo) {
  Pets pets;
  auto next = Make<PetsView>();
  pets.mediator->SetView(next);
  pets.view->FeedClickedEvent("Tom");
  EXPECT_FALSE(pets.service->feed);
  next->FeedClickedEvent("Tom");
  EXPECT_TRUE(pets.service->feed);
}

TEST(Mvc, WindowsBindMediatorsOfUnknownClass) {
  Pets pets;
  IViewMediator<>& mediator = *pets.mediator;
  EXPECT_THROW(mediator.SetView(pets.model), std::bad_cast);
  EXPECT_EQ(mediator.View(), pets.view);
  mediator.SetView(nullptr);
  EXPECT_FALSE(pets.mediator->View());
  mediator.Dispose();
  EXPECT_FALSE(mediator.Model() || mediator.Events() || mediator.Controller());
}

}  // namespace
