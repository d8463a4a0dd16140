#include "player/linking/PracticeSignIn.h"

#include "engine/io/Compression.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"

namespace {

constexpr const char* IS_SIGNED_IN = "PracticeSignIn";
constexpr int64_t TOKEN_SECONDS = 3600;

/// Nobody signs it: the practice server takes the account's word for it.
std::string MakeToken(const std::string& userId) {
  const int64_t now = TimeUtils::UnixTimestamp();
  const std::string claims = R"({"iat":)" + std::to_string(now) + R"(,"exp":)" +
                             std::to_string(now + TOKEN_SECONDS) + R"(,"sub":")" + userId + "\"}";
  return ToBase64("{}") + "." + ToBase64(claims) + ".";
}

}  // namespace

/// The platform's own question, over everything that the game shows.
class PracticeSignInDialog final : public Component {
 public:
  const Ref<CompletionSource<bool>>& Answer() const { return _answer; }

  void Start() override {
    Listen(_yesButton, &Button::ClickedEvent, {_answer, &CompletionSource<bool>::Complete, true});
    Listen(_noButton, &Button::ClickedEvent, {_answer, &CompletionSource<bool>::Complete, false});
  }

 private:
  Authored<Button> _yesButton{"_yesButton"};
  Authored<Button> _noButton{"_noButton"};
  const Ref<CompletionSource<bool>> _answer = Make<CompletionSource<bool>>();
};

COMPONENT(PracticeSignInDialog);

Task<GoogleUser> PracticeSignIn::SignIn(std::string) {
  auto& preferences = Preferences::Get();
  if (!preferences.Has(IS_SIGNED_IN)) {
    // The start only asks who is signed in already.
    if (!::Game::Instance() || !co_await Ask()) {
      co_return GoogleUser();
    }
    preferences.SetInt(IS_SIGNED_IN, 1);
    preferences.Save();
  }
  const std::string id = "practice-account";
  co_return GoogleUser{id, GameLocalization::GetValue("PRACTICE_SIGN_IN/ACCOUNT"), MakeToken(id)};
}

Task<bool> PracticeSignIn::Ask() {
  const auto dialog =
      CopyOf(Templates::Get().Find<PracticeSignInDialog>("Prefabs/App/PracticeSignIn"), &World::Get().Root());
  const bool isWanted = co_await dialog->Answer()->Result();
  dialog->GetObject().Destroy();
  co_return isWanted;
}

void PracticeSignIn::SignOut() {
  if (Preferences::Get().Has(IS_SIGNED_IN)) {
    Preferences::Get().Delete(IS_SIGNED_IN);
    Preferences::Get().Save();
  }
}
