#include "engine/base/Registration.h"

int main() {
    RegisterTypes();
    return 0;
}
