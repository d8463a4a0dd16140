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

}  // namespace
