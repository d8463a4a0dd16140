/*
 * Tells owners that their requests were dropped, and later that the player is logged in again.
 * `NoteDropped` gathers owners in a batch, for which a single call is posted to the main thread;
 * that call also lists them in `waitingForLogin`, which `TellLoggedIn` empties.
 */
#include "framework/RequestOwner.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Object.h"

namespace {

struct Batch {
  std::vector<Ref<IRequestOwner>> owners;
};

// The batch belongs to the posted call that tells its owners.
std::weak_ptr<Batch> openBatch;
std::vector<Weak<IRequestOwner>> waitingForLogin;
std::vector<Weak<IRequestOwner>> toldOfLogins;
bool wasLoggedIn = false;

void Tell(const Batch& batch) {
  // Closes the batch, so that drops noted from here on open a new one instead of growing the list
  // under the loop.
  openBatch.reset();
  for (const auto& owner : batch.owners) {
    // All are listed before the first is told, so that a login reported from within
    // `RequestsDropped` reaches the later ones too.
    waitingForLogin.emplace_back(owner);
  }
  for (const auto& owner : batch.owners) {
    Guarded([&] { owner->RequestsDropped(); });
  }
}

}  // namespace

void RequestOwners::NoteDropped(IRequestOwner* owner) {
  if (!owner) {
    return;
  }
  auto batch = openBatch.lock();
  if (!batch) {
    batch = std::make_shared<Batch>();
    openBatch = batch;
    MainThread::Post([batch] { Tell(*batch); });
  }
  if (std::ranges::find(batch->owners, owner, &Ref<IRequestOwner>::Get) == batch->owners.end()) {
    batch->owners.emplace_back(owner);
  }
}

void RequestOwners::TellOfLogins(IRequestOwner* owner) {
  std::erase_if(toldOfLogins, [&](const auto& each) { return !each || each.Get() == owner; });
  toldOfLogins.emplace_back(owner);
}

void RequestOwners::TellLoggedIn() {
  std::vector<Weak<IRequestOwner>> owners;
  // The first login reaches only those who wait; `toldOfLogins` counts from the second on.
  if (std::exchange(wasLoggedIn, true)) {
    owners = toldOfLogins;
  }
  for (const auto& waiting : std::exchange(waitingForLogin, {})) {
    owners.push_back(waiting);
  }
  std::vector<Ref<IRequestOwner>> told;
  for (const auto& each : owners) {
    // One who stands there twice is told once.
    if (Ref<IRequestOwner> owner = each; owner && std::ranges::find(told, owner) == told.end()) {
      // Held until all are told, as one owner's call may release another.
      told.push_back(owner);
    }
  }
  for (const auto& owner : told) {
    Guarded([&] { owner->LoggedInAgain(); });
  }
}
