#include <benchmark/benchmark.h>

#include <memory>

#include "data/save/BaseEquipItem.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/FrameLoop.h"
#include "engine/base/Singleton.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "meta/heroes/chests/EquipmentLottery.h"
#include "meta/heroes/equipment/RoleEquipPanel.h"

namespace {

constexpr std::size_t AlmostFull = 499;

/// A player whose backpack has room for just one more item.
class Hoarder {
public:
    Hoarder() {
        if (Languages::Codes().empty()) Languages::Load();
        DataManager::Instance().Init();
        PlayerData::Instance().Init();
        for (int index = 0; index < static_cast<int>(AlmostFull); ++index) {
            const auto quality = static_cast<QualityState>(index % 5);
            PlayerData::Instance().data.equipAll.push_back(std::make_shared<BaseEquipItem>(
                BaseEquipItem{ApparelState::NotEquipped, index % 27, quality, 0, 1 + index % 10, false}));
        }
    }
    ~Hoarder() {
        scene.Clear();
        EndSingletons();
    }

    void RunFrame() { RunFrameOf(scene, 1.0 / 60.0); }

private:
    Scene scene;
};

}  // namespace

/// Opens the tab for the first time, which creates and fills it. Later it is only filled.
static void OpenEquipmentTab(benchmark::State& state) {
    Hoarder hoarder;
    for (auto _ : state) {
        Object& tab = Instantiate("RoleEquipPanel");
        tab.Get<RoleEquipPanel>().OnShow();
        hoarder.RunFrame();
        tab.DestroyNow();
    }
}
BENCHMARK(OpenEquipmentTab)->Unit(benchmark::kMillisecond);

/// Draws ten items, including the write of the save.
static void DrawTenItems(benchmark::State& state) {
    Hoarder hoarder;
    PlayerDataStruct& save = PlayerData::Instance().data;
    for (auto _ : state) {
        save.equipAll.resize(AlmostFull);
        save.gem = EquipmentLottery::ConsumeGemTen;
        if (!EquipmentLottery::Buy(10, false)) state.SkipWithError("the draw was refused");
        hoarder.RunFrame();
    }
}
BENCHMARK(DrawTenItems)->Unit(benchmark::kMillisecond);
