#pragma once

#include <string>

/// Errors that the running test means to provoke. Every other error in the log fails it.
namespace ExpectedErrors {

/// An error whose text contains `part` must come during this test, once or more.
void Expect(std::string part);

void Begin();
void Check();

}  // namespace ExpectedErrors
