#include "tools/test_scenes/TestInitTrap.h"

#include "battle/traps/Trap.h"
#include "core/Tools.h"
#include "data/tables/DataManager.h"

void TestInitTrap::OnStart() {
    GetObject().Find<Trap>()->Init(*DataManager::Instance().GetTrapSheetByType(trapType),
                                   Tools::GetDirectionVector2(direction));
}
