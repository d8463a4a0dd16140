/*
 * Lets a test play the combat server by hand and read what the client would have shown.
 * ScriptedCombat puts a scripted service, user cache, controller and mediator into the real combat
 * classes. What the client asks is noted as text, and its token stays open until the test passes
 * it to Reply, so the test decides when each answer comes. ScriptedFight holds all of this for
 * fixtures, and its Join takes a fight as far as the open field.
 */
#pragma once

#include <gmock/gmock.h>

#include "combat/core/FieldChange.h"
#include "combat/core/MakeParts.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "engine/testing/TestEngine.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"

// Turns protobuf text into a new message of type T, so tests can write down just the fields they
// care about.
template <class T>
Shared<T> Record(const std::string& text) {
  const auto record = std::make_shared<T>();
  practice::ReadText(text, "the test's record", *record);
  return record;
}

/// A server that says what a test makes it say.
class ScriptedCombatService final : public Object, public ICombatService {
 public:
  template <class Answer>
  using Token = Ref<AnswerToken<Answer>>;

  Token<protocol::combat::ProtoRequestCombatAns> PutJoinRequest(
      protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes, protocol::combat::CombatTypes) override {
    return Ask(request, "request");
  }
  // The caller sees only the plain token, while the member keeps the full type, which Reply needs
  // to fill in the answer.
  Ref<OpToken<>> JoinToCombat() override { return Ask(join, "join"); }
  Token<protocol::ProtoDefaultAns> PlayerAction(protocol::combat::PlayerActionTypes id,
                                                const Shared<protocol::Point>& src,
                                                const Shared<protocol::Point>& dst,
                                                const Shared<protocol::SpellKey>& spellKey,
                                                const std::vector<uint64_t>& targets) override {
    // Writes a point as x,y. A swap is noted as "swap 0,0 0,1", and spell 11 cast at 1,0 on two
    // targets as "cast 11 at 1,0 on 2". The key is read for anything but a swap and the second
    // point only for a swap, so either may be empty in the other case.
    const auto at = [](const auto& point) {
      return std::to_string(point->x()) + "," + std::to_string(point->y());
    };
    return Ask(action, id == protocol::combat::SWAP_STONES
                           ? "swap " + at(src) + " " + at(dst)
                           : "cast " + std::to_string(spellKey->spell_id()) + " at " + at(src) + " on " +
                                 std::to_string(targets.size()));
  }
  Token<protocol::ProtoEmptyAns> RewardsGot() override { return Ask(rewards, "rewards"); }

  template <class Answer>
  static void Reply(const Token<Answer>& token, const std::string& text = "") {
    // The message type follows from the token. The token exists only once the client has asked, so
    // a reply cannot be prepared beforehand.
    token->Complete(Record<Answer>(text));
  }

  std::vector<std::string> asked;
  // Each member holds the latest token of its kind. A second request of that kind replaces it, so
  // a test that wants to answer the earlier one has to keep its own copy.
  Token<protocol::combat::ProtoRequestCombatAns> request;
  Token<protocol::combat::ProtoJoinToCombatAns> join;
  Token<protocol::ProtoDefaultAns> action;
  Token<protocol::ProtoEmptyAns> rewards;

 private:
  template <class Answer>
  Token<Answer> Ask(Token<Answer>& token, const std::string& what) {
    asked.push_back(what);
    token = Make<AnswerToken<Answer>>();
    token->Run();
    return token;
  }
};

/// The players of a test, one object for each.
class ScriptedUsers final : public Object, public IUserCache {
 public:
  Ref<UserData> GetData(const Shared<protocol::UserInfo>& info) override {
    // The lookup leaves an empty entry for an unknown id, which is filled right below. For a known
    // id the new info is ignored, so whoever asks for user 1 gets the same object with its first
    // data.
    Ref<UserData>& user = users[info->user_id()];
    if (!user) {
      user = Make<UserData>(info);
    }
    return user;
  }
  std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>&) override { return {}; }
  Ref<UserData> GetDataKeepRatings(const Shared<protocol::UserInfo>& info) override { return GetData(info); }

  std::map<uint64_t, Ref<UserData>> users;
};

class ScriptedController final : public CombatController {
 public:
  using CombatController::CombatController;

 protected:
  void RequestFight() override {
    CombatService()
        ->PutJoinRequest(protocol::combat::ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT,
                         protocol::combat::UNKNOWN_COMBAT)
        ->AddResultHandler({this, &ScriptedController::HandleAnswer});
  }

 private:
  void HandleAnswer(AnswerToken<protocol::combat::ProtoRequestCombatAns>& token) {
    // Only the time-out of the answer is passed on. An answer made from empty text gives the
    // default, 0.
    HandleFightRequested(token.Result()->time_out());
  }
};

/// Without a screen: notes what it would show.
class ScriptedMediator final : public AbstractCombatViewMediator {
 public:
  using AbstractCombatViewMediator::AbstractCombatViewMediator;

  std::vector<std::string> shown;

 protected:
  void HandleRequestViewEvent() override { shown.push_back("scene"); }
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>&) override {
    shown.push_back("wait");
    // There is no window to give back, so callers get an empty reference.
    return {};
  }
  void HandleInitEvent() override { shown.push_back("field"); }
};

class ScriptedCombat : public AbstractCombat {
 public:
  ScriptedCombat(Ref<IGame> game, Ref<UserData> user, Ref<ICombatService> service, Ref<ScriptedUsers> users,
                 Ref<BackTime> await = {})
      : AbstractCombat(std::move(game), user, user, std::move(await)),
        _service(std::move(service)),
        _users(std::move(users)) {}

  using AbstractCombat::Controller;
  using AbstractCombat::Model;
  // The cast holds because Init puts a ScriptedMediator into each of these combats, whichever
  // controller it is given.
  Ref<ScriptedMediator> Mediator() const { return As<ScriptedMediator>(AbstractCombat::Mediator()); }

 protected:
  // This uses _service and _users, which are set only after the base class is built, so it must
  // not be called from the base constructor.
  void InitMVC() override { Init<ScriptedController>(); }
  template <class C>
  void Init() {
    const auto dependencies = MakeDependencies();
    // Has to come before MakeParts, so that the parts are made with the test's users.
    dependencies->UserCache = _users;
    MakeParts<CombatModel, ::CombatEvents, C, ScriptedMediator>({{Scenes::ArenaCombatScene}}, dependencies,
                                                                Ref(_service));
  }

 private:
  Ref<ICombatService> _service;
  Ref<ScriptedUsers> _users;
};

/// Of a cup: nobody asks for it.
class RoundController final : public CombatController {
 public:
  using CombatController::CombatController;

 protected:
  // Nothing is sent, so the service's request token stays empty and there is nothing to reply to
  // before the call comes.
  void RequestFight() override { WaitForCall(); }
};

class ScriptedRound final : public ScriptedCombat {
 public:
  using ScriptedCombat::ScriptedCombat;

 protected:
  void InitMVC() override { Init<RoundController>(); }
};

/// A fight whose server is the test. The player is 1, the other one 2.
class ScriptedFight : public testing::Test {
 protected:
  ScriptedFight() {
    game->Add<CombatManager>(Make<CombatManager>(game));
    game->Add<IDictProvider>(dicts);
    game->Add<IUserSettings>(Make<UserSettingsStub>());
  }
  ~ScriptedFight() override {
    // Runs while the members are still alive, since they are destroyed only after this body. Leave
    // must take the combat out of the manager for the loop to end.
    while (const auto left = game->Get<CombatManager>()->CurrentCombat()) {
      left->Leave();
    }
    Game::SetInstance({});
  }

  Ref<ScriptedCombat> NewCombat(Ref<BackTime> await = {}) {
    combat = Make<ScriptedCombat>(game, user, service, users, std::move(await));
    return combat;
  }
  /// Up to the field, where it is the player's turn.
  void Join(const std::string& more = "") {
    // The order matters, because each reply needs the token that the steps before it have brought
    // about. The text in more goes inside the answer's braces, after JOINED, so it can add further
    // fields of the answer.
    NewCombat()->TryRun();
    ScriptedCombatService::Reply(service->request);
    combat->Controller()->NotifyShowViewProcessComplete();
    ScriptedCombatService::Reply(service->join, "answer { " + JOINED + more + " }");
    test.Advance(1);
  }
  bool HasLogged(const std::string& words) const {
    return std::ranges::any_of(test.log,
                               [&](const auto& entry) { return entry.text.find(words) != entry.text.npos; });
  }
  // Gives exceptions and errors in the order they were logged. Warnings and plain messages are
  // left out, so an empty list means that neither kind was logged.
  std::vector<std::string> Faults() const {
    std::vector<std::string> faults;
    for (const auto& entry : test.log) {
      if (entry.kind == Log::Kind::EXCEPTION || entry.kind == Log::Kind::ERROR) {
        faults.push_back(entry.text);
      }
    }
    return faults;
  }

  // The turn belongs to user 1, who is also the player, so the field opens for them. The ids and
  // levels of the spells have to match the dictionary below.
  static inline const std::string JOINED = R"(
      type: ARENA_COMBAT my_side: 1 my_user_id: 1 turn_user_id: 1 time_out: 30000
      field { stones: [RED, GREEN, SKULL, CROSS] rows: 2 cols: 2 }
      players { user_info { user_id: 1 } user_side: 1
                user_skills: [{}, {absolute_value: 100}, {absolute_value: 40}, {absolute_value: 90}, {absolute_value: 20}]
                spells { spell_key { spell_id: 11 } level: 1 skills: [20] }
                spells { spell_key { spell_id: 12 } level: 1 } }
      players { user_info { user_id: 2 } user_side: 2
                user_skills: [{}, {absolute_value: 100}, {absolute_value: 40}, {absolute_value: 100}] })";

  TestEngine test;
  // The sort orders run against the ids: spell 12 comes before spell 11. A list that ignored
  // sort_order would therefore show up in a test.
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
      spells { spell_id: 11 type: 1 sort_order: 2 }
      spells { spell_id: 12 type: 2 sort_order: 1 }
      spell_levels { spell_id: 11 level: 1 }
      spell_levels { spell_id: 12 level: 1 })");
  Ref<EventBus> bus = Make<EventBus>();
  Ref<SmallGame> game = SmallGame::Run();
  Ref<ScriptedCombatService> service = Make<ScriptedCombatService>();
  Ref<ScriptedUsers> users = Make<ScriptedUsers>();
  // Comes from the same cache the combat uses, so the player in the fight and this user are one
  // object. For that, users has to be declared first.
  Ref<UserData> user = users->GetData(Record<protocol::UserInfo>("user_id: 1"));
  Ref<ScriptedCombat> combat;
};
