#include "meta/heroes/roster/NewRoleView.h"

void NewRoleView::SetRole(RoleType) {}
