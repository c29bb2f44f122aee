#pragma once

#include <string>
#include <string_view>
#include <vector>

enum class ETokenKind
{
	Identifier,
	Number,
	Text,
	Symbol,
	End
};

struct FToken
{
	ETokenKind Kind = ETokenKind::End;
	std::string_view Text;
	int Line = 0;

	bool operator==(std::string_view Other) const { return Text == Other && Kind != ETokenKind::Text; }
};

struct FInclude
{
	std::string_view Path;
	int Line = 0;
};

/** The tokens of one header. They point into its text, which must outlive them. */
struct FTokens
{
	std::vector<FToken> Tokens;
	std::vector<FInclude> Includes;
};

/** Comments and directives are left out; "::" is one token, every other symbol is one character. */
FTokens ReadTokens(std::string_view Source);
