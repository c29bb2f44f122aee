#pragma once

#include "Object/Object.h"
#include "Object/Property.h"

/** A function that can be called by its name. Lives as long as its class. */
class UFunction
{
public:
	using FThunk = void (*)(UObject* Object, void* const* Arguments, void* Result);

	UFunction(const TCHAR* InName, EFunctionFlags InFlags, FThunk InThunk, TArray<FProperty*> InParameters,
		FProperty* InResult);
	UFunction(const UFunction&) = delete;
	void NameParameters(std::initializer_list<const TCHAR*> Names);

	FName GetFName() const { return Name; }
	FString GetName() const { return Name.ToString(); }
	bool HasAnyFunctionFlags(EFunctionFlags Wanted) const { return (Flags & Wanted) != 0; }
	const TArray<FProperty*>& GetParameters() const { return Parameters; }
	FProperty* GetReturnProperty() const { return Result; }

	/** Whether it can be called with these types. Pointers to objects pass for each other. */
	bool Accepts(std::initializer_list<const FTypeTag*> Types) const;

	/** Calls without a look at the types: whoever uses this asked Accepts before. */
	void Invoke(UObject* Object, void* const* Arguments, void* OutResult = nullptr) const
	{
		Thunk(Object, Arguments, OutResult);
	}

	/** Does nothing and says so in the log when the arguments don't fit. */
	template <typename ResultType = void, typename... Arguments>
	ResultType Call(const UObject* Object, const Arguments&... Values) const
	{
		UObject* Target = const_cast<UObject*>(Object);
		void* Pointers[] = {const_cast<void*>(static_cast<const void*>(&Values))..., nullptr};
		const bool bAccepted = CheckCall(
			{&TypeTag<std::decay_t<Arguments>>...}, std::is_void_v<ResultType> ? nullptr : &TypeTag<ResultType>);
		if constexpr (std::is_void_v<ResultType>)
		{
			if (bAccepted)
				Invoke(Target, Pointers);
		}
		else
		{
			ResultType Answer{};
			if (bAccepted)
				Invoke(Target, Pointers, &Answer);
			return Answer;
		}
	}

private:
	bool CheckCall(std::initializer_list<const FTypeTag*> Types, const FTypeTag* ResultType) const;

	FName Name;
	EFunctionFlags Flags;
	FThunk Thunk;
	TArray<FProperty*> Parameters;
	FProperty* Result;
};

/** What content made of an event, or null. */
const UFunction* FindContentEvent(const UObject* Object, const FName& EventName);

/** Calls a reflected function of any object. An unknown name is reported in the log and gives the result's default. */
template <typename Result = void, typename... Arguments>
Result CallFunctionByName(UObject* Object, const FName& FunctionName, const Arguments&... Values)
{
	if (const UFunction* Function = Object->FindFunction(FunctionName))
		return Function->Call<Result>(Object, Values...);
	return Result();
}
