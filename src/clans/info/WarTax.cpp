/*
 * Turns the state of the clan's war into the tax on gifts, with the texts and the time left that
 * go with it.
 */
#include "clans/info/WarTax.h"

#include "clans/wars/ClanWarsModel.h"
#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "protocol/ModClanWar.pb.h"

std::optional<WarTax> WarTax::Now(const ClanWarsModel& wars) {
  const auto war = wars.WarInfo();
  const auto share = [&](const char* name) { return DictExt::GetDoubleParameter(wars.Dict(), name); };
  // Without a war the state counts as 0.
  switch (war ? war->war_state() : 0) {
    // Both states of preparation share one rate and the same texts; only the active phase has its
    // own.
    case protocol::clanWar::WAR_STATE_PREPAIR:
    case protocol::clanWar::WAR_STATE_ACCELERATED:
      return WarTax{share("war_preparation_income_tax"), "CLANS/CLAN_WARS/PREPARE_STATE",
                    "CLANS/OFFICE/PREPARATION_TAX", wars.WarStateBacktime()};
    case protocol::clanWar::WAR_STATE_ACTIVE:
      return WarTax{share("war_active_phase_income_tax"), "CLANS/CLAN_WARS/WAR_ACTIVE",
                    "CLANS/OFFICE/ACTIVE_WAR_TAX", wars.WarStateBacktime()};
    default:
      return {};
  }
}
