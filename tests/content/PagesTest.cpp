#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"

/// An error in the log names the file and line of each fault.
TEST(Content, EveryTemplateReadsWithoutAFault) {
    int count = 0;
    for (const char* folder : {"pages", "objects"}) {
        for (const std::string& address : ListAssets(folder)) {
            if (!address.ends_with(".xml")) continue;
            LoadTemplate(address.substr(0, address.size() - 4));
            ++count;
        }
    }
    EXPECT_GT(count, 10);
}
