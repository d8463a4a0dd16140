#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/ThreadTime.h"
#include "data/tables/DictController.h"
#include "data/tables/DictExt.h"
#include "engine/Engine.h"
#include "engine/io/Compression.h"
#include "engine/io/Workers.h"
#include "engine/MainThread.h"
#include "engine/testing/TestEngine.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "RealSizeData.h"
#include "resources/files/FileDownloadLogger.h"
#include "resources/files/IFileManager.h"

namespace {

using Clock = std::chrono::steady_clock;
// Real time, which unlike `ThreadTime` also includes what other threads do meanwhile.
double SecondsSince(Clock::time_point begin) {
  return std::chrono::duration<double>(Clock::now() - begin).count();
}

const std::string& PackedFile() {
  // Made at the first call, which is slow, so the benchmarks call it once before they measure. It
  // then stays until the program ends, and references to it remain valid.
  static const std::string file = DeflateZlib(RealSizeData::Make().SerializeAsString());
  return file;
}

/// What the file costs in any case.
void BareInflateAndParse(benchmark::State& state) {
  PackedFile();
  for (auto _ : state) {
    const auto begin = Clock::now();
    const auto bytes = *InflateZlib(PackedFile());
    auto tables = std::make_unique<protocol::dic::Dictionaries>();
    tables->ParseFromString(bytes);
    // Comes before `tables` goes out of scope, so freeing the tables isn't included.
    state.SetIterationTime(SecondsSince(begin));
    state.counters["MB"] = static_cast<double>(bytes.size()) / 1e6;
  }
}
BENCHMARK(BareInflateAndParse)->UseManualTime()->Unit(benchmark::kMillisecond)->MinTime(2);

/// Has the file at hand.
class Files final : public Object, public IFileManager, public IFileInfo, public IFileContent {
 public:
  const std::string& Path() const override { return _path; }
  bool CacheOnDevice() const override { return false; }
  std::optional<std::string> TryGetResponseHeader(std::string_view) const override { return {}; }
  const IFileInfo& FileInfo() const override { return *this; }
  std::shared_ptr<const std::string> TryGetContent() const override {
    // Points at the file without owning it: the empty first argument means that nothing is counted
    // or deleted. This holds because the file outlives all users.
    return std::shared_ptr<const std::string>(std::shared_ptr<void>(), &PackedFile());
  }

  void Load(const std::string&, const std::string&, bool, FileCallback) override {}
  void Load(const std::string&, const std::string& path, bool, FileCallback callback,
            Ref<FileDownloadLogger>) override {
    _path = path;
    // Posted rather than called, so the answer comes with a later `RunPosted` and not within
    // `Load`. The object must still exist then.
    MainThread::Post([this, callback] { callback(*this); });
  }

 private:
  std::string _path;
};

class Login final : public Object, public IAuthDataProvider {
 public:
  Login() {
    _data->DictPath = "dictionaries/";
    _data->DictNameSource = Make<DictNameSource>("0");
  }
  Ref<::AuthData> AuthData() const override { return _data; }

 private:
  // The reference can't be changed, but the data behind it can: the benchmark sets a new name
  // there.
  const Ref<::AuthData> _data = Make<::AuthData>();
};

class Configuration final : public Object, public IPlatformConfigurationProvider {
 public:
  const ConfigRecord& Config() const override { return _record; }
  const ::LaunchAppVars& LaunchAppVars() const override { return _vars; }
  Task<> UpdateLaunchAppVars() override { co_return; }
  void SetCurator(Ref<ICuratorDataProvider>) override {}
  void SetAuthData(const std::string&) override {}
  Ref<ICuratorDataProvider> TryGetCurator() const override { return {}; }

 private:
  const ConfigRecord _record;
  const ::LaunchAppVars _vars;
};

/// A newer file takes the place of the tables, until everybody has been told. `held`: the most milliseconds
/// for which that holds up the main thread, the old tables' end included; the median of all files.
void NewerFileIsReady(benchmark::State& state) {
  PackedFile();
  TemporaryFolder folder;
  Engine engine{{.http = std::make_unique<ScriptedHttp>(), .dataFolder = folder.path}};
  const auto login = Make<Login>();
  const auto model =
      Make<DictModel>(Make<Files>(), login, Make<Configuration>(), Make<FileDownloadLogger>(false));
  const auto events = Make<DictEvents>();
  bool isReady = false;
  events->DictChangedEvent += [&] { isReady = true; };
  const auto controller = Make<DictController>(model, events);
  std::vector<double> held;
  const auto runUntilReady = [&] {
    held.push_back(0);
    // Runs the posted work again and again until the event has come. `held` gets the longest
    // single run, since that is how long a frame would have to wait.
    while (!isReady) {
      const double begin = ThreadTime();
      MainThread::RunPosted();
      held.back() = std::max(held.back(), ThreadTime() - begin);
    }
    isReady = false;
  };
  controller->Run();
  runUntilReady();
  // The first load has no old tables to replace, so it is dropped.
  held.clear();
  for (int name = 1; auto _ : state) {
    const auto begin = Clock::now();
    // The login began with "0" and this counts on from 1, so no name comes twice.
    login->AuthData()->DictNameSource->SetValue(std::to_string(name++));
    runUntilReady();
    state.SetIterationTime(SecondsSince(begin));
  }
  std::ranges::sort(held);
  // The middle one after sorting, in milliseconds: with 5 files index 2, with 6 index 3.
  state.counters["held"] = held[held.size() / 2] * 1000;
  controller->End();
}
BENCHMARK(NewerFileIsReady)->UseManualTime()->Unit(benchmark::kMillisecond)->MinTime(2);

template <class Find>
void Lookup(benchmark::State& state, Find find) {
  // Each captured lambda has a type of its own and so its own copy of this, read once and kept
  // when the benchmark is run again.
  static const auto file = DictFile::Read(PackedFile());
  const Dicts dicts(file, &file->Tables());
  uint32_t id = 0;
  for (auto _ : state) {
    // In no order that the processor could learn.
    id = id * 1664525 + 1013904223;
    // The lowest bits of such a sequence repeat soon, the very last one just alternates, so the
    // lower eight are dropped.
    benchmark::DoNotOptimize(find(dicts, id >> 8));
  }
}
BENCHMARK_CAPTURE(Lookup, Halving, [](const Dicts& dicts, uint32_t id) {
  // Asks for ids from 1 up to the number of spells.
  return DictExt::GetSpell(dicts, 1 + id % static_cast<uint32_t>(dicts->spells_size()));
});
BENCHMARK_CAPTURE(Lookup, Scan, [](const Dicts& dicts, uint32_t id) {
  return DictExt::GetClanLeagueDic(dicts, 1 + id % 10);
});
BENCHMARK_CAPTURE(Lookup, ScanOfAllLevels, [](const Dicts& dicts, uint32_t id) {
  const auto& rows = dicts->spell_levels();
  // Takes spell and level from a row that exists, anywhere in the table, so the search has
  // something to find.
  const auto& row = rows[static_cast<int>(id % static_cast<uint32_t>(rows.size()))];
  return DictExt::GetSpellLevelDic(dicts, row.spell_id(), row.level());
});
BENCHMARK_CAPTURE(Lookup, Parameter, [](const Dicts& dicts, uint32_t id) {
  // Takes one of the first 150 names, so the table must have at least that many. Fetching the name
  // is part of the time.
  return DictExt::GetIntParameter(dicts, dicts->parameters(static_cast<int>(id % 150)).name());
});

}  // namespace
