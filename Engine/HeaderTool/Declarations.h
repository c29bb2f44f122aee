#pragma once

#include <algorithm>
#include <cctype>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/** What stands in the brackets of UCLASS(...), UPROPERTY(...) and their like. */
struct FSpecifiers
{
	using FPair = std::pair<std::string, std::string>;

	std::vector<FPair> Words;
	std::vector<FPair> Meta;

	/** Specifiers are written in any case. */
	static bool IsSame(std::string_view A, std::string_view B)
	{
		return std::equal(
			A.begin(), A.end(), B.begin(), B.end(), [](char X, char Y) { return std::tolower(X) == std::tolower(Y); });
	}

	const std::string* Find(std::string_view Name) const
	{
		const auto Found =
			std::find_if(Words.begin(), Words.end(), [&](const FPair& Pair) { return IsSame(Pair.first, Name); });
		return Found == Words.end() ? nullptr : &Found->second;
	}

	bool Has(std::string_view Name) const { return Find(Name) != nullptr; }
};

struct FMember
{
	std::string Name;
	bool bBitField = false;
	int Line = 0;
	FSpecifiers Specifiers;

	bool IsReplicated() const { return Specifiers.Has("Replicated") || Specifiers.Has("ReplicatedUsing"); }
};

struct FParameter
{
	std::string Type;
	std::string Name;
};

struct FMethod
{
	std::string Name;
	std::string Result;
	std::vector<FParameter> Parameters;
	bool bConst = false;
	bool bStatic = false;
	FSpecifiers Specifiers;

	bool IsRemote() const
	{
		return Specifiers.Has("Server") || Specifiers.Has("Client") || Specifiers.Has("NetMulticast");
	}
	bool IsNativeEvent() const { return Specifiers.Has("BlueprintNativeEvent"); }
	bool IsEvent() const { return IsNativeEvent() || Specifiers.Has("BlueprintImplementableEvent"); }
	/** The tool writes the function's body; the class only has the _Implementation. */
	bool HasGeneratedBody() const { return IsRemote() || IsEvent(); }
	bool HasImplementation() const { return IsRemote() || IsNativeEvent(); }
};

enum class EClassKind
{
	Class,
	Struct,
	/** The UFoo half of an interface, which only stands for it in the reflection. */
	Interface,
	/** The IFoo half, which classes derive from. */
	NativeInterface
};

struct FClass
{
	EClassKind Kind = EClassKind::Class;
	std::string Name;
	std::string Super;
	std::vector<std::string> OtherBases;
	FSpecifiers Specifiers;
	int BodyLine = 0;
	bool bOpenByDefault = false;
	std::vector<FMember> Members;
	std::vector<FMethod> Methods;
	/** Names of all functions declared by hand, once for each overload. */
	std::multiset<std::string> Declared;
};

struct FEnumerator
{
	std::string Name;
	FSpecifiers Specifiers;
};

struct FEnum
{
	std::string Name;
	std::string Type;
	std::vector<FEnumerator> Enumerators;
};

struct FHeader
{
	/** As other files include it. */
	std::string Path;
	std::string Stem;
	std::vector<FClass> Classes;
	std::vector<FEnum> Enums;

	bool IsReflected() const { return !Classes.empty() || !Enums.empty(); }
	/** Something in it is marked for other machines. */
	bool IsShared() const
	{
		return std::any_of(Classes.begin(), Classes.end(),
			[](const FClass& Class)
			{
				return std::any_of(Class.Members.begin(), Class.Members.end(),
						   [](const FMember& Member) { return Member.IsReplicated(); })
					|| std::any_of(Class.Methods.begin(), Class.Methods.end(),
						[](const FMethod& Method) { return Method.IsRemote(); });
			});
	}
};

struct FHeaderError : std::runtime_error
{
	FHeaderError(int InLine, const std::string& Sentence) : std::runtime_error(Sentence), Line(InLine) {}

	int Line;
};
