#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "engine/io/Preferences.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "net/ServerConnection.h"
#include "practice/content/Bundles.h"
#include "practice/content/ContentServer.h"
#include "practice/content/StaticData.h"
#include "practice/Player.h"
#include "practice/server/GameServer.h"
#include "protocol/Dic.pb.h"
#include "session/login/Auth.h"
#include "tests/app/OwnParts.h"
#include "ui/windows/PopupController.h"

/// The program from its first scene on, with the practice game at the other end.
class WholeGame : public testing::Test {
 protected:
  WholeGame() {
    practice::ScriptPlayer(server, content);
    AppParts::Get().TrustedCertificates = server.Certificate();
    Preferences::Get().SetInt("GDPR_ACCEPTED", 1);
    Preferences::Get().SetText("QuickAuth", R"({"ProviderId":111,"UserId":"me","Token":"any"})");
    Files::Get().Write("cfg.txt", R"({"EndpointUri":")" + server.Uri() + "\"}");
    test.http.script = [this](const HttpMessage& message) {
      const auto has = [&](const char* part) { return message.url.find(part) != std::string::npos; };
      if (has(practice::ContentServer::DATA_PATH)) {
        return ScriptedHttp::Ok(data);
      }
      return has("/bundles/pictures/") || has("/bundles/views/") ? ScriptedHttp::Ok(picture)
                                                                 : ScriptedHttp::Ended(HttpState::FAILED);
    };
  }

  ~WholeGame() override {
    // What an open window has begun would ask the next test's server.
    if (::Game::Instance()) {
      IApp::Instance().PopupController().CloseAllForce();
    }
  }

  static void Start() { SceneLoader::Get().Load("Preloader"); }
  static bool IsInGame() { return ::Game::Instance() && ::Game::Instance()->IsInit(); }
  bool GetsIntoGame() { return test.RunUntil(IsInGame); }
  static int32_t SessionNumber() {
    const std::string text = IApp::Instance().Auth()->ToString();
    return std::stoi(text.substr(text.rfind(' ')));
  }
  static bool IsShown(const std::string& key) {
    const std::string words = GameLocalization::GetValue(key);
    return std::ranges::any_of(World::Get().Root().AllBelow<Text>(),
                               [&](const auto& text) { return text->GetText() == words; });
  }
  /// With time that flies, so that a line which opens meanwhile may seem too slow.
  bool IsShownSoon(const std::string& key) {
    return test.RunFastUntil([&] { return IsShown(key); });
  }
  /// With a server that needs 10 s of the game's time for each answer, however fast the machine is.
  bool RunSlowlyUntil(const std::function<bool()>& condition) {
    const ServerConnection& line = ServerConnection::Get();
    size_t answered = 0;
    server.SetFaults({.isHolding = true});
    const bool holds = test.RunUntil([&] {
      if (server.Received().size() > answered) {
        for (int i = 0; i < 20; ++i) {
          test.StepFrame(0.5);
        }
        const size_t heard = line.AnswerCount();
        server.Do([&] {
          answered = server.Received().size();
          server.Release();
          server.SetFaults({.isHolding = true});
        });
        test.RunUntil([&] {
          return line.AnswerCount() > heard || line.CurrentState().State != ConnectionStates::OPEN;
        });
      }
      return condition();
    });
    server.Heal();
    return holds;
  }
  bool HasLogged(const std::string& words) const {
    return std::ranges::any_of(test.log,
                               [&](const auto& entry) { return entry.text.find(words) != entry.text.npos; });
  }
  int Count(int module, int command) const {
    return static_cast<int>(std::ranges::count_if(
        server.Received(), [&](const auto& each) { return each.module == module && each.id == command; }));
  }

  /// The server's thread reads its tables until the server ends, so it ends last.
  practice::ContentServer content{".", ""};
  practice::GameServer server;
  const std::string data = practice::PackStaticData(content.Tables());
  /// Stands for all of them.
  const std::string picture = practice::MakeBundle("pictures/sky/apple", "assets").value();
  OwnParts parts{AppParts::Get()};
  TestEngine test;
};
