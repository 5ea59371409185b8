// Bytes as a text without line breaks.
#pragma once
#include <string>
#include <string_view>

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);  // fails on anything else

// The kind that can stand in addresses, as in the tokens of a game server: "-" and "_" for "+" and "/", no padding.
std::string ToBase64Url(std::string_view bytes);
std::string FromBase64Url(std::string text);
