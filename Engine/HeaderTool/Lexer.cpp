/*
 * Turns the text of one header into a flat list of tokens and a list of its quoted includes. The
 * text is walked once: blanks and comments are skipped, then a directive or a token is read, until
 * nothing is left. All steps share Position, Line and bLineStart, so whatever may cross a line
 * break has to move through Advance.
 */
#include "Lexer.h"

#include <cctype>

namespace
{

bool IsNameStart(char Letter)
{
	// std::isalpha is undefined for negative values, which a plain char can hold, hence the cast.
	return std::isalpha(static_cast<unsigned char>(Letter)) || Letter == '_';
}

bool IsNamePart(char Letter)
{
	return IsNameStart(Letter) || std::isdigit(static_cast<unsigned char>(Letter));
}

class FLexer
{
public:
	explicit FLexer(std::string_view InSource) : Source(InSource) {}

	FTokens Read()
	{
		while (SkipBlanks())
		{
			// Blanks and comments leave bLineStart alone, so an indented '#' still begins a
			// directive.
			if (Source[Position] == '#' && bLineStart)
				ReadDirective();
			else
				ReadToken();
			bLineStart = false;
		}
		// The parser stops at this token and clamps its look-ahead to it, so it must come last.
		Result.Tokens.push_back({ETokenKind::End, {}, Line});
		return std::move(Result);
	}

private:
	char Peek(size_t Ahead = 0) const { return Position + Ahead < Source.size() ? Source[Position + Ahead] : '\0'; }

	void Advance()
	{
		if (Source[Position] == '\n')
		{
			++Line;
			bLineStart = true;
		}
		++Position;
	}

	void AdvancePast(std::string_view End)
	{
		const size_t Found = Source.find(End, Position);
		// Without an end mark the rest of the text is passed.
		const size_t Target = Found == std::string_view::npos ? Source.size() : Found + End.size();
		while (Position < Target)
			Advance();
	}

	/** False at the end of the text. */
	bool SkipBlanks()
	{
		while (Position < Source.size())
		{
			if (std::isspace(static_cast<unsigned char>(Peek())))
				Advance();
			else if (Peek() == '/' && Peek(1) == '/')
				SkipLine();
			else if (Peek() == '/' && Peek(1) == '*')
				AdvancePast("*/");
			else
				return true;
		}
		return false;
	}

	void SkipLine()
	{
		while (Position < Source.size() && Peek() != '\n')
		{
			// A backslash before the line break carries the directive on into the next line.
			if (Peek() == '\\' && Peek(1) == '\n')
				Advance();
			Advance();
		}
	}

	void ReadDirective()
	{
		const size_t Begin = Position;
		const int DirectiveLine = Line;
		SkipLine();
		const std::string_view Text = Source.substr(Begin, Position - Begin);
		const size_t Open = Text.find('"');
		const size_t Close = Open == std::string_view::npos ? Open : Text.find('"', Open + 1);
		// An include in angle brackets has no quote, so Open is npos and nothing is recorded.
		if (Text.find("include") < Open && Close != std::string_view::npos)
			Result.Includes.push_back({Text.substr(Open + 1, Close - Open - 1), DirectiveLine});
	}

	void ReadToken()
	{
		const size_t Begin = Position;
		const int TokenLine = Line;
		const ETokenKind Kind = SkipToken();
		Result.Tokens.push_back({Kind, Source.substr(Begin, Position - Begin), TokenLine});
	}

	ETokenKind SkipToken()
	{
		const char First = Peek();
		if (First == 'R' && Peek(1) == '"')
		{
			const size_t Open = Source.find('(', Position);
			// For R"x(a)x" this gives )x" as the end, so quotes inside the text don't close it.
			const std::string End = ")" + std::string(Source.substr(Position + 2, Open - Position - 2)) + "\"";
			AdvancePast(End);
			return ETokenKind::Text;
		}
		if (First == '"' || First == '\'')
		{
			SkipQuoted(First);
			return ETokenKind::Text;
		}
		if (IsNameStart(First))
		{
			// Names hold no line breaks, so Position may move without Advance.
			while (IsNamePart(Peek()))
				++Position;
			return ETokenKind::Identifier;
		}
		if (std::isdigit(static_cast<unsigned char>(First)))
		{
			while (IsNamePart(Peek()) || Peek() == '.' || Peek() == '\'')
				++Position;
			return ETokenKind::Number;
		}
		Position += First == ':' && Peek(1) == ':' ? 2 : 1;
		return ETokenKind::Symbol;
	}

	void SkipQuoted(char Quote)
	{
		Advance();
		while (Position < Source.size() && Peek() != Quote)
		{
			// The letter after a backslash is passed unseen, so \" doesn't end the text.
			if (Peek() == '\\')
				Advance();
			if (Position < Source.size())
				Advance();
		}
		if (Position < Source.size())
			Advance();
	}

	std::string_view Source;
	size_t Position = 0;
	int Line = 1;
	bool bLineStart = true;
	FTokens Result;
};

}

FTokens ReadTokens(std::string_view Source)
{
	return FLexer(Source).Read();
}
