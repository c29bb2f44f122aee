/*
 * Checks calls made by name against the types a function was declared with. Call in the header
 * asks CheckCall, which compares arguments through Accepts and the result through Fits, and it
 * invokes the thunk only if both agree.
 */
#include "Object/Function.h"

#include "Core/Log.h"
#include "Object/Class.h"

DEFINE_LOG_CATEGORY_STATIC(LogFunction, Log, All);

// Types are compared by the address of their tag, so nothing is converted: an int32 doesn't fit a
// float. Two pointers always fit, whatever classes they point to.
static bool Fits(const FTypeTag* Given, const FTypeTag* Wanted)
{
	return Given == Wanted || (Given->bPointer && Wanted->bPointer);
}

UFunction::UFunction(
	const TCHAR* InName, EFunctionFlags InFlags, FThunk InThunk, TArray<FProperty*> InParameters, FProperty* InResult)
	: Name(InName), Flags(InFlags), Thunk(InThunk), Parameters(MoveTemp(InParameters)), Result(InResult)
{
}

void UFunction::NameParameters(std::initializer_list<const TCHAR*> Names)
{
	// There may be fewer names than parameters, but not more, as the index isn't checked.
	int32 Index = 0;
	for (const TCHAR* ParameterName : Names)
		Parameters[Index++]->Name = ParameterName;
}

bool UFunction::Accepts(std::initializer_list<const FTypeTag*> Types) const
{
	// The form of std::equal with both ends also fails when the counts differ.
	return std::equal(Types.begin(), Types.end(), Parameters.begin(), Parameters.end(),
		[](const FTypeTag* Given, const FProperty* Parameter) { return Fits(Given, Parameter->GetType()); });
}

bool UFunction::CheckCall(std::initializer_list<const FTypeTag*> Types, const FTypeTag* ResultType) const
{
	// A null ResultType means that the caller wants no result, which fits a function that has one,
	// too.
	const bool bFits = Accepts(Types) && (!ResultType || (Result && Fits(Result->GetType(), ResultType)));
	if (!bFits)
		PG_LOG(LogFunction, Error, TEXT("%s was called with other arguments or for another result than it has."),
			*GetName());
	return bFits;
}

const UFunction* FindContentEvent(const UObject* Object, const FName& EventName)
{
	const UFunction* Function = Object->FindFunction(EventName);
	// A function with FUNC_Event is the event's own declaration, so it doesn't count as content's.
	return Function && !Function->HasAnyFunctionFlags(FUNC_Event) ? Function : nullptr;
}
