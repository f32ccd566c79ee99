#pragma once

#include <string>

/// Errors that a test causes on purpose. Any other error in the log makes the test fail.
namespace ExpectedErrors {

/// At least one error whose text contains `part` must be logged during this test.
void Expect(std::string part);

void Begin();
void Check();

}  // namespace ExpectedErrors
