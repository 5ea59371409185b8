/*
 * Runs the check for mail addresses over a table of texts that have to pass or fail.
 */
#include "engine/Test.h"
#include "online/support/UserReportController.h"

TEST(UserReport, TakesOneAddressAndNothingElse) {
  const struct {
    const char* address;
    bool isValid;
  } cases[] = {{"ann@farm.example", true},
               {"a.b+c@farm-2.example", true},
               {"jörg@höfe.example", true},
               {"", false},
               {"ann", false},
               {"@farm.example", false},
               {"ann@", false},
               {"ann@farm..example", false},
               {".ann@farm.example", false},
               {"Ann <ann@farm.example>", false},
               {"ann@farm.example, bob@farm.example", false}};
  // EXPECT_EQ goes on after a mismatch, so one run shows all wrong cases, each with its address.
  for (auto& c : cases) EXPECT_EQ(UserReportController::CheckMailAddress(c.address), c.isValid) << c.address;
}
