#include "Net/NetClass.h"

#include "Core/Crypto/Digest.h"
#include "Core/Forever.h"
#include "Core/SharedPointer.h"
#include "Net/NetValue.h"

namespace
{
using FNetClasses = TMap<const UClass*, TSharedPtr<FNetClass>>;

/** Without what the parents have. Filled as classes are made, which may be before main. */
FNetClass& OwnOf(const UClass& Class)
{
	static auto& Classes = MakeForever<FNetClasses>();
	TSharedPtr<FNetClass>& Own = Classes.FindOrAdd(&Class);
	if (!Own)
		Own = MakeShared<FNetClass>();
	return *Own;
}
}

void AddReplicated(UClass& Class, const TCHAR* Member, const TCHAR* Notify)
{
	OwnOf(Class).Members.Add({Class.FindPropertyByName(Member), Notify});
}

void AddRemoteCall(UClass& Class, const TCHAR* Function, ERemoteCall Kind, bool bReliable)
{
	OwnOf(Class).Calls.Add({Class.FindFunctionByName(Function), Kind, bReliable});
}

const FNetClass& FNetClass::Of(UClass* Class)
{
	static auto& Classes = MakeForever<FNetClasses>();
	if (const TSharedPtr<FNetClass>* Known = Classes.Find(Class))
		return **Known;
	const TSharedPtr<FNetClass> All = MakeShared<FNetClass>();
	if (UClass* Super = Class->GetSuperClass())
		*All = Of(Super);
	All->Members.Append(OwnOf(*Class).Members);
	All->Calls.Append(OwnOf(*Class).Calls);
	Classes.Add(Class, All);
	return *All;
}

int32 FNetClass::FindCall(const FName& Function) const
{
	return Calls.IndexOfByPredicate([&](const FCall& Call) { return Call.Function->GetFName() == Function; });
}

uint32 FNetClass::GetChecksum() const
{
	FString Text;
	for (const FMember& Member : Members)
		Text += Member.Property->GetName() + TEXT(" ") + DescribeNetValue(*Member.Property) + TEXT("\n");
	for (const FCall& Call : Calls)
	{
		Text += FString::Printf(TEXT("%s %d %d"), *Call.Function->GetName(), Call.Kind, Call.bReliable);
		for (const FProperty* Parameter : Call.Function->GetParameters())
			Text += TEXT(" ") + DescribeNetValue(*Parameter);
		Text += TEXT("\n");
	}
	return FCrc::StrCrc32(*Text);
}
