// The two forms of a text that counts something: "{0} Life/{0} Lives".
#pragma once
#include <concepts>
#include <string>
#include <string_view>

struct SingularOrPlural {
  static constexpr char Separator = '/';
  explicit SingularOrPlural(std::string_view text);  // of one without exactly one separator both stay empty

  bool IsApplicable() const { return !Singular.empty() && !Plural.empty(); }
  const std::string& Choose(std::integral auto amount) const { return amount == 1 ? Singular : Plural; }
  const std::string& Choose(double amount) const;  // nearly 1 counts as 1
  std::string TryApply(std::integral auto amount, std::string defaultText) const {
    return IsApplicable() ? Choose(amount) : defaultText;
  }

  std::string Singular, Plural;
};
