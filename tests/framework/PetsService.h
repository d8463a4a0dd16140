#pragma once

#include <map>

#include "engine/Event.h"
#include "framework/OpToken.h"

/// Stands for a service of the game server: keeps its tokens for the test to answer.
namespace pets {

struct PetsAns {
  std::map<std::string, int> meals;
};
struct FeedAns {
  int32_t errorCode = 0;
};

class PetsService final : public Object {
 public:
  Ref<AnswerToken<PetsAns>> GetPets() { return list = Push<PetsAns>(); }
  Ref<AnswerToken<FeedAns>> Feed(const std::string&) { return feed = Push<FeedAns>(); }

  Event<std::string> PetLeftEvent;

  Ref<AnswerToken<PetsAns>> list;
  Ref<AnswerToken<FeedAns>> feed;
  int sent = 0;

 private:
  template <class Answer>
  Ref<AnswerToken<Answer>> Push() {
    auto token = Make<AnswerToken<Answer>>(++sent);
    token->Run();
    return token;
  }
};

}  // namespace pets
