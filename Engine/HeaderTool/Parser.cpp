/*
 * Builds an FHeader from the tokens of one header without knowing the whole C++ grammar: it looks
 * for the reflection macros and reads the declarations below them. FParser moves a single Position
 * forward through the tokens, first from type to type, then statement by statement through a class
 * body. ReadBrackets and ReadDeclaration cut out spans of tokens, which the free functions split,
 * search and join with the help of FNesting. The first broken rule throws an FHeaderError and ends
 * the parse. The includes are checked at the end, once it is known whether anything is reflected.
 */
#include "Parser.h"

#include <cctype>
#include <span>

namespace
{

using FTokenSpan = std::span<const FToken>;

/** Follows brackets through a declaration, so that commas and names inside them aren't mistaken for its own. */
class FNesting
{
public:
	bool IsOpen() const { return Round + Angle + Square + Curly > 0; }
	bool IsInCall() const { return Round > 0; }

	// Takes the tokens one by one and in order. Callers ask IsOpen before they pass a token, so an
	// opening bracket still counts as outside and its partner as inside.
	void Pass(const FToken& Token)
	{
		if (Token.Kind == ETokenKind::Symbol)
		{
			const char Symbol = Token.Text[0];
			Round += (Symbol == '(') - (Symbol == ')');
			Square += (Symbol == '[') - (Symbol == ']');
			Curly += (Symbol == '{') - (Symbol == '}');
			// After "operator", '<' and '>' belong to the function's name until its '(' comes.
			// Counted as a bracket, the '<' of operator< would stay open to the end.
			if (!bOperator && Symbol == '<')
				++Angle;
			// The '>' of "->" closes nothing, and neither does one without an open '<'. The lexer
			// gives ">>" as two symbols, so it closes two lists.
			if (!bOperator && Symbol == '>' && Angle > 0 && !bArrow)
				--Angle;
			bArrow = Symbol == '-';
			bOperator = bOperator && Symbol != '(';
			return;
		}
		bArrow = false;
		bOperator = Token == "operator";
	}

private:
	int Round = 0;
	int Angle = 0;
	int Square = 0;
	int Curly = 0;
	bool bArrow = false;
	bool bOperator = false;
};

// Puts a space only between two neighbouring words: "const FString &" becomes "const FString&",
// while "unsigned int" keeps its space.
std::string Join(FTokenSpan Tokens)
{
	std::string Result;
	bool bAfterWord = false;
	for (const FToken& Token : Tokens)
	{
		const bool bWord = Token.Kind != ETokenKind::Symbol;
		if (bWord && bAfterWord)
			Result += ' ';
		Result += Token.Text;
		bAfterWord = bWord;
	}
	return Result;
}

bool IsOneOf(const FToken& Token, std::initializer_list<std::string_view> Words)
{
	// A token of kind Text equals no word, so a literal that reads "public" isn't taken for the
	// keyword.
	return std::any_of(Words.begin(), Words.end(), [&](std::string_view Word) { return Token == Word; });
}

// Leaves an empty piece between two neighbouring commas, but none after a last one: "A, B," gives
// two pieces.
std::vector<FTokenSpan> SplitAtCommas(FTokenSpan Tokens)
{
	std::vector<FTokenSpan> Pieces;
	FNesting Nesting;
	size_t Begin = 0;
	for (size_t Index = 0; Index < Tokens.size(); ++Index)
	{
		if (Tokens[Index] == "," && !Nesting.IsOpen())
		{
			Pieces.push_back(Tokens.subspan(Begin, Index - Begin));
			Begin = Index + 1;
		}
		Nesting.Pass(Tokens[Index]);
	}
	if (Begin < Tokens.size())
		Pieces.push_back(Tokens.subspan(Begin));
	return Pieces;
}

/** The place of the first of these symbols that stands outside all brackets, or the end. */
size_t FindOutside(FTokenSpan Tokens, std::initializer_list<std::string_view> Symbols)
{
	FNesting Nesting;
	for (size_t Index = 0; Index < Tokens.size(); ++Index)
	{
		// The test comes before Pass, so that an opening bracket can itself be the symbol looked
		// for.
		if (!Nesting.IsOpen() && IsOneOf(Tokens[Index], Symbols))
			return Index;
		Nesting.Pass(Tokens[Index]);
	}
	return Tokens.size();
}

/** The text of a value: neighbouring literals become one, without their quotes. */
std::string ReadValue(FTokenSpan Tokens)
{
	// A value that doesn't begin with a literal, such as 0 or OnRep_Health, is kept as it is
	// written.
	if (Tokens.empty() || Tokens[0].Kind != ETokenKind::Text)
		return Join(Tokens);
	// The literals "Max " and "speed" give "Max speed". Escapes stay as they are written, so the
	// text can go into a literal again.
	std::string Result;
	for (const FToken& Token : Tokens)
		if (Token.Kind == ETokenKind::Text)
			Result += Token.Text.substr(1, Token.Text.size() - 2);
	return Result;
}

// Reads a list such as "Config, ReplicatedUsing = OnRep_Health, meta = (ClampMin = 0)" into pairs.
// A word without a value gets an empty one, so Find still tells it from a missing word.
FSpecifiers ReadSpecifiers(FTokenSpan Tokens)
{
	FSpecifiers Result;
	for (FTokenSpan Piece : SplitAtCommas(Tokens))
	{
		if (Piece.empty())
			continue;
		const std::string Name(Piece[0].Text);
		// Piece[0] is the name and Piece[1] the '=', so the value begins at the third token.
		const FTokenSpan Value = Piece.size() > 2 ? Piece.subspan(2) : FTokenSpan();
		// The value of meta is a list of the same form in brackets. The first and last token are
		// cut off, and the words of the inner list become Meta.
		if (FSpecifiers::IsSame(Name, "meta") && Value.size() >= 2)
			Result.Meta = ReadSpecifiers(Value.subspan(1, Value.size() - 2)).Words;
		else
			Result.Words.emplace_back(Name, ReadValue(Value));
	}
	return Result;
}

/** The classes of the reflection itself, whose objects live as long as the program. */
bool IsReflectionClass(std::string_view Name)
{
	constexpr std::string_view Names[] = {"UClass", "UStruct", "UScriptStruct", "UEnum", "UFunction"};
	return std::find(std::begin(Names), std::end(Names), Name) != std::end(Names);
}

/** UFoo and AFoo, but not UINT. */
bool IsCollectedClass(std::string_view Name)
{
	// The capital after the prefix keeps out names such as Unit. The small letter that is also
	// needed keeps out names written wholly in capitals.
	const bool bPrefix = Name.size() > 2 && (Name[0] == 'U' || Name[0] == 'A') && std::isupper(Name[1]);
	const bool bMixed = std::any_of(Name.begin(), Name.end(), [](char Letter) { return std::islower(Letter); });
	return bPrefix && bMixed && !IsReflectionClass(Name);
}

class FParser
{
public:
	explicit FParser(const FTokens& InTokens) : Tokens(InTokens.Tokens) {}

	// Every branch of ParseOutside passes at least one token or throws, so the loop ends. Result
	// is moved out, so a parser serves for one call.
	FHeader Parse()
	{
		while (Peek().Kind != ETokenKind::End)
			ParseOutside();
		return std::move(Result);
	}

private:
	// Looking beyond the end gives the last token, which the lexer makes an End. Callers can
	// therefore look ahead without a check of their own.
	const FToken& Peek(size_t Ahead = 0) const { return Tokens[std::min(Position + Ahead, Tokens.size() - 1)]; }
	// Stays on the last token instead of running past it.
	const FToken& Next() { return Position + 1 < Tokens.size() ? Tokens[Position++] : Tokens.back(); }

	[[noreturn]] void Fail(const std::string& Sentence) const { Fail(Peek(), Sentence); }
	[[noreturn]] static void Fail(const FToken& Token, const std::string& Sentence)
	{
		throw FHeaderError(Token.Line, Sentence);
	}

	void Expect(std::string_view Text)
	{
		if (!(Peek() == Text))
			Fail("'" + std::string(Text) + "' is expected here, not '" + std::string(Peek().Text) + "'.");
		Next();
	}

	/** The tokens between the bracket that comes next and its partner, both of which are passed. */
	FTokenSpan ReadBrackets(std::string_view Open, std::string_view Close)
	{
		// Kept for the error, which should point to the open bracket and not to the end of the
		// file.
		const FToken& First = Peek();
		Expect(Open);
		const size_t Begin = Position;
		for (int Depth = 1; Depth > 0; Next())
		{
			if (Peek().Kind == ETokenKind::End)
				Fail(First, "This '" + std::string(Open) + "' is never closed.");
			// Only the given kind of bracket is counted; others inside are passed like any token.
			Depth += (Peek() == Open) - (Peek() == Close);
		}
		// Next has also passed the closing bracket, hence the - 1. For "( A )" at the start, Begin
		// is 1 and Position 3, which leaves the one token A.
		return FTokenSpan(Tokens).subspan(Begin, Position - Begin - 1);
	}

	FSpecifiers ReadMacro()
	{
		Next();
		return ReadSpecifiers(ReadBrackets("(", ")"));
	}

	// Takes one step outside of reflected classes. Unknown tokens are passed singly, so types
	// inside a namespace or in the body of a plain class are found as well.
	void ParseOutside()
	{
		if (Peek() == "UCLASS")
			ParseReflected(EClassKind::Class);
		else if (Peek() == "USTRUCT")
			ParseReflected(EClassKind::Struct);
		else if (Peek() == "UINTERFACE")
			ParseReflected(EClassKind::Interface);
		else if (Peek() == "UENUM")
			ParseEnum();
		else if (Peek() == "enum")
			SkipEnum();
		else if (Peek() == "template")
			SkipTemplate();
		else if (Peek() == "class" || Peek() == "struct")
			ParsePlainClass();
		else if (Peek() == "GENERATED_BODY")
			Fail("GENERATED_BODY() needs UCLASS(), USTRUCT() or UINTERFACE() above its class.");
		else
			Next();
	}

	void SkipEnum()
	{
		Next();
		// The "class" of "enum class" has to be passed here, or ParseOutside would take the enum
		// for a class. ParseEnum relies on this too, to arrive at the name.
		if (Peek() == "class" || Peek() == "struct")
			Next();
	}

	void SkipTemplate()
	{
		Next();
		FNesting Nesting;
		// The '<' must be passed before IsOpen can be true, so the test comes last. Passing the
		// whole list keeps "class T" in it from being read as a class.
		do
			Nesting.Pass(Next());
		while (Nesting.IsOpen() && Peek().Kind != ETokenKind::End);
	}

	void ParsePlainClass()
	{
		// IDoor is read as an interface if UDoor came earlier in this header under UINTERFACE().
		// The '{' or ':' behind the name tells its definition from a forward declaration such as
		// "class IDoor;".
		const bool bInterface = Peek(1).Text.size() > 1 && Interfaces.count("U" + std::string(Peek(1).Text.substr(1)))
			&& (Peek(2) == "{" || Peek(2) == ":");
		if (bInterface)
			ParseClass(EClassKind::NativeInterface, {});
		else
			Next();
	}

	void ParseReflected(EClassKind Kind)
	{
		// The token list doesn't change during the parse, so references to its tokens stay valid
		// while Position moves on.
		const FToken& Macro = Peek();
		const FSpecifiers Specifiers = ReadMacro();
		if (Peek() == "template")
			Fail(Macro, "A class template can't be reflected.");
		if (!(Peek() == "class") && !(Peek() == "struct"))
			Fail(Macro, std::string(Macro.Text) + " must stand right above a class or a struct.");
		ParseClass(Kind, Specifiers);
	}

	// Reads from the keyword to the closing brace. Name and bases are checked before the body,
	// while replication is checked after it, because a member may name a function declared further
	// down.
	void ParseClass(EClassKind Kind, const FSpecifiers& Specifiers)
	{
		FClass Class;
		Class.Kind = Kind;
		Class.Specifiers = Specifiers;
		Class.bOpenByDefault = Next() == "struct";
		const FToken& NameToken = ReadClassName(Class);
		if (Peek() == ":")
			ReadBases(Class);
		CheckName(NameToken, Class);

		Expect("{");
		while (!(Peek() == "}"))
		{
			if (Peek().Kind == ETokenKind::End)
				Fail(NameToken, "The body of " + Class.Name + " is never closed.");
			ParseStatement(Class);
		}
		Next();

		CheckReplicated(Class);
		// Lines are counted from 1, so 0 means that no GENERATED_BODY() was met in the body.
		if (!Class.BodyLine)
			Fail(NameToken, Class.Name + " has no GENERATED_BODY().");
		// Remembered for ParsePlainClass, which knows the native half by this name.
		if (Kind == EClassKind::Interface)
			Interfaces.insert(Class.Name);
		Result.Classes.push_back(std::move(Class));
	}

	static void CheckReplicated(const FClass& Class)
	{
		for (const FMember& Member : Class.Members)
		{
			if (Member.IsReplicated() && Class.Kind == EClassKind::Struct)
				throw FHeaderError(Member.Line, "A struct is replicated as a whole, where it is a member.");
			const std::string* Notify = Member.Specifiers.Find("ReplicatedUsing");
			// Class.Methods holds only functions under UFUNCTION(), so a plain function of that
			// name doesn't count. Without a Notify this is false, which is why the next test asks
			// for both.
			const bool bKnown = std::any_of(Class.Methods.begin(), Class.Methods.end(),
				[&](const FMethod& Method) { return Notify && Method.Name == *Notify && Method.Parameters.empty(); });
			if (Notify && !bKnown)
				throw FHeaderError(Member.Line,
					"ReplicatedUsing needs a UFUNCTION() of " + Class.Name + " without parameters, unlike " + *Notify
						+ ".");
		}
	}

	// The name is the last word before ':' or '{' other than "final", so "class ENGINE_API UDoor
	// final" gives UDoor. Attributes and alignas(...) have their brackets passed whole. An End
	// token isn't an identifier and fails, so the loop can't run on.
	const FToken& ReadClassName(FClass& Class)
	{
		const FToken* Name = &Peek();
		while (!(Peek() == ":") && !(Peek() == "{"))
		{
			if (Peek() == "[" || Peek() == "(")
				Peek() == "[" ? ReadBrackets("[", "]") : ReadBrackets("(", ")");
			else if (Peek().Kind != ETokenKind::Identifier)
				Fail("The reflection can't read the head of this class.");
			else if (const FToken& Word = Next(); !(Word == "final"))
				Name = &Word;
		}
		Class.Name = Name->Text;
		return *Name;
	}

	void ReadBases(FClass& Class)
	{
		Next();
		const size_t Begin = Position;
		while (!(Peek() == "{") && Peek().Kind != ETokenKind::End)
			Next();
		// The first base becomes Super and the others are kept as interfaces: ": public AActor,
		// public IDoor" gives Super AActor and OtherBases with IDoor. Splitting outside brackets
		// keeps the arguments of a base template together.
		for (FTokenSpan Base : SplitAtCommas(FTokenSpan(Tokens).subspan(Begin, Position - Begin)))
		{
			while (!Base.empty() && IsOneOf(Base[0], {"public", "protected", "private", "virtual"}))
				Base = Base.subspan(1);
			if (Class.Super.empty())
				Class.Super = Join(Base);
			else
				Class.OtherBases.push_back(Join(Base));
		}
	}

	static void CheckName(const FToken& Token, const FClass& Class)
	{
		const char First = Class.Name[0];
		if (Class.Kind == EClassKind::Struct && First != 'F')
			Fail(Token, "The name of a reflected struct begins with F, unlike " + Class.Name + ".");
		if (Class.Kind == EClassKind::Class && First != 'U' && First != 'A')
			Fail(Token, "The name of a reflected class begins with U or A, unlike " + Class.Name + ".");
		// UObject is the root of the tree and the one reflected class that may stand without a
		// base.
		if (Class.Kind == EClassKind::Class && Class.Super.empty() && Class.Name != "UObject")
			Fail(Token, Class.Name + " must derive from UObject or one of its children.");
		if (Class.Kind == EClassKind::Interface && Class.Super != "UInterface")
			Fail(Token, Class.Name + " must derive from UInterface.");
	}

	void ParseStatement(FClass& Class)
	{
		if (Peek() == "GENERATED_BODY")
		{
			// The writer builds the macro's name from this line, so it must be that of the word
			// GENERATED_BODY itself.
			Class.BodyLine = Next().Line;
			ReadBrackets("(", ")");
		}
		else if (Peek() == "UPROPERTY")
			ParseMember(Class);
		else if (Peek() == "UFUNCTION")
			ParseMethod(Class);
		else if (IsOneOf(Peek(), {"UCLASS", "USTRUCT", "UENUM", "UINTERFACE"}))
			Fail("A reflected type can't stand inside another one.");
		else if (IsOneOf(Peek(), {"public", "protected", "private"}) && Peek(1) == ":")
			Position += 2;
		else
			ParsePlain(Class);
	}

	/** Passes one declaration with its body or initialiser, and gives its tokens up to there. */
	FTokenSpan ReadDeclaration()
	{
		const size_t Begin = Position;
		// Stays 0 until the first outer brace. Position is beyond 0 inside a class, so 0 can't be
		// mistaken for a place.
		size_t End = 0;
		bool bFunction = false;
		// A type's closing brace doesn't end its declaration, since a name may follow, as in
		// "struct { int X; } Point;". It ends at the ';'.
		const bool bType = IsOneOf(Peek(), {"class", "struct", "enum", "union"});
		FNesting Nesting;
		while (Peek().Kind != ETokenKind::End)
		{
			// The '}' of the class is left in place, because ParseClass waits for it.
			if (!Nesting.IsOpen() && (Peek() == ";" || Peek() == "}"))
				break;
			if (!Nesting.IsOpen() && Peek() == "{")
			{
				// Only the first brace counts as the end, so for "int Health{100};" the span is
				// "int Health". ReadBrackets jumps over the whole block, so Nesting doesn't see
				// it.
				End = End ? End : Position;
				ReadBrackets("{", "}");
				// A constructor may set its members with braces before its body comes.
				if (bFunction && !bType && !(Peek() == ",") && !(Peek() == "{"))
					return FTokenSpan(Tokens).subspan(Begin, End - Begin);
				continue;
			}
			// Only a '(' outside other brackets makes a function; the one in "TFunction<void()>
			// Done" stands within '<' and '>'.
			bFunction = bFunction || (!Nesting.IsOpen() && Peek() == "(");
			Nesting.Pass(Next());
		}
		End = End ? End : Position;
		if (Peek() == ";")
			Next();
		return FTokenSpan(Tokens).subspan(Begin, End - Begin);
	}

	// Handles whatever has no macro: functions are noted by name, so the writer knows overloads
	// and what is already declared, and members are checked for bare pointers.
	void ParsePlain(FClass& Class)
	{
		const FTokenSpan Declaration = ReadDeclaration();
		// "class UOther* Other" is a member, unlike everything else that begins with a class.
		const bool bMember = Declaration.size() > 2 && Declaration[2] == "*";
		// A lone ';', such as one after a function's body, gives an empty declaration.
		if (Declaration.empty() || IsOneOf(Declaration[0], {"using", "typedef", "friend", "static_assert"})
			|| (!bMember && IsOneOf(Declaration[0], {"class", "struct", "enum", "union"})))
			return;

		const size_t Open = FindOutside(Declaration, {"("});
		const size_t Value = FindOutside(Declaration, {"="});
		// A '(' before any '=' marks a function. In "int A = Max(1, 2)" the '=' comes first, so
		// that is a member. Without either, both equal the size and it is a member too.
		if (Open < Value)
		{
			if (Open > 0)
				Class.Declared.insert(std::string(Declaration[Open - 1].Text));
			return;
		}
		CheckReferences(Class, Declaration.first(Value));
	}

	static void CheckReferences(const FClass& Class, FTokenSpan Declaration)
	{
		if (Class.Name == "UObject" || IsReflectionClass(Class.Name))
			return;
		FNesting Nesting;
		for (size_t Index = 0; Index + 1 < Declaration.size(); ++Index)
		{
			// Looks past a const on the right, so "UDoor const* Door" is found as well as "UDoor*
			// Door".
			const size_t Star =
				Declaration[Index + 1] == "const" && Index + 2 < Declaration.size() ? Index + 2 : Index + 1;
			// Angle brackets are searched too, so "TArray<UDoor*> Doors" fails. Round ones are
			// not: the pointer in "TFunction<void(UDoor*)>" is a parameter and isn't held by the
			// member.
			if (!Nesting.IsInCall() && IsCollectedClass(Declaration[Index].Text) && Declaration[Star] == "*")
				Fail(Declaration[Index],
					"Members of " + Class.Name + " that point to " + std::string(Declaration[Index].Text)
						+ " need UPROPERTY() or TWeakObjectPtr, or they dangle once the object is collected.");
			Nesting.Pass(Declaration[Index]);
		}
	}

	// Cuts the declaration down step by step until the name is its last token: first the
	// initialiser goes, then the width of a bit field or the size of an array.
	void ParseMember(FClass& Class)
	{
		const FToken& Macro = Peek();
		FMember Member;
		Member.Line = Macro.Line;
		Member.Specifiers = ReadMacro();
		FTokenSpan Declaration = ReadDeclaration();
		// The comma of "TMap<FName, int> Names" stands inside brackets and doesn't split it, while
		// "int A, B" gives two pieces.
		if (SplitAtCommas(Declaration).size() > 1)
			Fail(Macro, "Each UPROPERTY() declares one member.");

		// This cut must come before the searches for '(' and ':', since an initialiser such as "B
		// ? Max(1, 2) : 3" may contain both.
		Declaration = Declaration.first(FindOutside(Declaration, {"="}));
		if (FindOutside(Declaration, {"("}) < Declaration.size())
			Fail(Macro, "UPROPERTY() must stand above a member, not above a function.");
		const size_t Colon = FindOutside(Declaration, {":"});
		Member.bBitField = Colon < Declaration.size();
		// "uint8 bOpen : 1" ends before the colon and "int Slots[4]" before the bracket, which
		// leaves bOpen and Slots at the back.
		Declaration = Declaration.first(std::min(Colon, FindOutside(Declaration, {"["})));
		// A type and a name are the least a member has.
		if (Declaration.size() < 2 || Declaration.back().Kind != ETokenKind::Identifier)
			Fail(Macro, "UPROPERTY() must stand right above a member.");
		if (Declaration[0] == "static")
			Fail(Macro, "A static member can't be a UPROPERTY().");
		if (Class.Kind == EClassKind::NativeInterface || Class.Kind == EClassKind::Interface)
			Fail(Macro, "An interface has no UPROPERTY().");
		Member.Name = Declaration.back().Text;
		Class.Members.push_back(std::move(Member));
	}

	void ParseMethod(FClass& Class)
	{
		const FToken& Macro = Peek();
		FMethod Method;
		Method.Specifiers = ReadMacro();
		const size_t Begin = Position;
		FTokenSpan Declaration = ReadDeclaration();
		// The span ends right before the body if there is one, so the token behind it tells a
		// definition from a declaration.
		const bool bDefined = Tokens[Begin + Declaration.size()] == "{";

		const size_t Open = FindOutside(Declaration, {"("});
		// At least a result and a name must stand before the '(', which also refuses constructors:
		// for "UDoor()" Open is 1.
		if (Open == Declaration.size() || Open < 2 || Declaration[Open - 1].Kind != ETokenKind::Identifier)
			Fail(Macro, "UFUNCTION() must stand right above a function.");
		if (Class.Kind == EClassKind::Struct)
			Fail(Macro, "A struct has no UFUNCTION().");
		Method.Name = Declaration[Open - 1].Text;
		// Must run before the checks below, as it also sets bStatic.
		Method.Result = ReadResult(Method, Declaration.first(Open - 1));

		// FindClose counts from behind the '('. In "void Open(int Speed) const" Open is 2 and
		// FindClose gives 2, so Close is 5 and the parameters are the two tokens from 3 on.
		const size_t Close = Open + 1 + FindClose(Declaration.subspan(Open + 1));
		for (FTokenSpan Parameter : SplitAtCommas(Declaration.subspan(Open + 1, Close - Open - 1)))
			Method.Parameters.push_back(ReadParameter(Parameter, Method.Parameters.size()));
		const FTokenSpan Tail = Declaration.subspan(std::min(Close + 1, Declaration.size()));
		// Only a const right behind the ')' belongs to the function itself.
		Method.bConst = !Tail.empty() && Tail[0] == "const";

		if (Method.HasGeneratedBody() && bDefined)
			Fail(Macro,
				"The body of " + Method.Name + " is written by the header tool; define " + Method.Name
					+ "_Implementation.");
		if (Method.HasGeneratedBody() && Method.bStatic)
			Fail(Macro, Method.Name + " can't be static: it is called on an object.");
		if (Method.IsRemote() && Method.Result != "void")
			Fail(Macro, Method.Name + " is called from afar and can't return anything.");
		// Counted together with the plain functions, so that WriteMethod sees more than one if the
		// name is overloaded.
		Class.Declared.insert(Method.Name);
		Class.Methods.push_back(std::move(Method));
	}

	// Expects the tokens behind an opening '(' and gives the place of its partner, or the size if
	// there is none. Pairs opened in between are skipped by the nesting.
	static size_t FindClose(FTokenSpan Tokens)
	{
		FNesting Nesting;
		size_t Index = 0;
		while (Index < Tokens.size() && (Nesting.IsOpen() || !(Tokens[Index] == ")")))
			Nesting.Pass(Tokens[Index++]);
		return Index;
	}

	// Strips the leading words that aren't part of the type, in whatever order they stand, and
	// notes static on the way: "static FORCEINLINE int" gives "int". A leading const ends the
	// loop, as it belongs to the type.
	static std::string ReadResult(FMethod& Method, FTokenSpan Tokens)
	{
		while (!Tokens.empty())
		{
			if (Tokens[0] == "static")
				Method.bStatic = true;
			else if (!IsOneOf(Tokens[0], {"virtual", "inline", "FORCEINLINE", "constexpr"}))
				break;
			Tokens = Tokens.subspan(1);
		}
		return Join(Tokens);
	}

	static FParameter ReadParameter(FTokenSpan Tokens, size_t Index)
	{
		// The default value is dropped because C++ doesn't allow the generated definition to
		// repeat it.
		Tokens = Tokens.first(FindOutside(Tokens, {"="}));
		// In "UPARAM(ref) int& Count" the macro and its '(' take 2 tokens, FindClose gives 1 for
		// "ref" and the ')' is 1 more, so the type begins at token 4.
		if (!Tokens.empty() && Tokens[0] == "UPARAM")
			Tokens = Tokens.subspan(2 + FindClose(Tokens.subspan(2)) + 1);
		// The last word is part of the type in "const FString", "std::string" or "int const", so
		// those count as unnamed.
		const bool bNamed = Tokens.size() > 1 && Tokens.back().Kind == ETokenKind::Identifier
			&& !(Tokens.back() == "const")
			&& !IsOneOf(Tokens[Tokens.size() - 2], {"::", "const", "class", "struct", "enum"});
		// Generated bodies pass their parameters on and need a name for each; the first one
		// without gets Value0.
		if (!bNamed)
			return {Join(Tokens), "Value" + std::to_string(Index)};
		return {Join(Tokens.first(Tokens.size() - 1)), std::string(Tokens.back().Text)};
	}

	void ParseEnum()
	{
		const FToken& Macro = Peek();
		// The specifiers of an enum aren't kept, but their brackets have to be passed.
		ReadMacro();
		FEnum Enum;
		// An enum may be wrapped in a namespace: "namespace EDoor { enum Type { ... }; }" gets the
		// name EDoor and the type EDoor::Type. The namespace's closing brace is left for
		// ParseOutside, which passes it.
		const bool bNamespace = Peek() == "namespace";
		if (bNamespace)
		{
			Next();
			Enum.Name = Next().Text;
			Expect("{");
		}
		if (!(Peek() == "enum"))
			Fail(Macro, "UENUM() must stand right above an enum.");
		SkipEnum();
		Enum.Type = Next().Text;
		if (bNamespace)
			Enum.Type = Enum.Name + "::" + Enum.Type;
		else
			Enum.Name = Enum.Type;

		// Passes an underlying type such as ": uint8".
		while (!(Peek() == "{") && Peek().Kind != ETokenKind::End)
			Next();
		for (FTokenSpan Enumerator : SplitAtCommas(ReadBrackets("{", "}")))
			Enum.Enumerators.push_back(ReadEnumerator(Enumerator));
		Result.Enums.push_back(std::move(Enum));
	}

	static FEnumerator ReadEnumerator(FTokenSpan Tokens)
	{
		FEnumerator Result;
		Result.Name = Tokens[0].Text;
		const auto Meta =
			std::find_if(Tokens.begin(), Tokens.end(), [](const FToken& Token) { return Token == "UMETA"; });
		// The + 2 passes UMETA and its '('. Without UMETA, Meta is the end, so Begin lies beyond
		// the size and the specifiers stay empty.
		if (const size_t Begin = Meta - Tokens.begin() + 2; Begin < Tokens.size())
			Result.Specifiers = ReadSpecifiers(Tokens.subspan(Begin, FindClose(Tokens.subspan(Begin))));
		return Result;
	}

	// Only a reference. The spans point into this list as well, so it has to outlive the parser.
	const std::vector<FToken>& Tokens;
	size_t Position = 0;
	// The UFoo names met so far in this header. The native half must therefore come after them.
	std::set<std::string> Interfaces;
	FHeader Result;
};

void CheckIncludes(const FTokens& Tokens, std::string_view Stem)
{
	const std::string Expected = std::string(Stem) + ".generated.h";
	const auto& Includes = Tokens.Includes;
	const auto Found = std::find_if(
		Includes.begin(), Includes.end(), [&](const FInclude& Include) { return Include.Path == Expected; });
	if (Found == Includes.end())
		throw FHeaderError(Includes.empty() ? 1 : Includes.back().Line,
			"#include \"" + Expected + "\" is missing: a header with reflected types ends its includes with it.");
	// Each generated header redefines CURRENT_FILE_ID. An include behind it could bring in another
	// one, and the id would then belong to the wrong file.
	if (Found + 1 != Includes.end())
		throw FHeaderError(Found->Line, "#include \"" + Expected + "\" must be the last include.");
}

}

FHeader ParseHeader(const FTokens& Tokens, std::string_view Stem)
{
	FHeader Header = FParser(Tokens).Parse();
	// A header without reflected types has no generated header, so its includes are free.
	if (Header.IsReflected())
		CheckIncludes(Tokens, Stem);
	return Header;
}
