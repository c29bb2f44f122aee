/*
 * Turns parsed headers into C++ text. The generated header gets one macro for each class with the
 * declarations that go into its body, made by BodyLines and Companions. The generated source, made
 * by FSourceWriter, gets the reflection data, the function bodies and a closing list of types. The
 * two must agree: StaticClass, StaticStruct and the Execute_ functions are declared by the macro
 * and defined in the source, so a change to a signature has to be made on both sides.
 */
#include "Writer.h"

#include <functional>
#include <sstream>

namespace
{

// Adds no escapes: a value read from a string literal still carries those it was written with.
std::string Literal(const std::string& Text)
{
	return "TEXT(\"" + Text + "\")";
}

// Callers have to name T, because it can't be deduced from a lambda that is yet to become a
// std::function.
template <typename T>
std::string JoinWith(
	const char* Separator, const std::vector<T>& Items, const std::function<std::string(const T&)>& Write)
{
	std::string Result;
	for (const T& Item : Items)
		Result += (Result.empty() ? "" : Separator) + Write(Item);
	return Result;
}

// Gives "int Speed, FName Tag" for a declaration, where Arguments gives "Speed, Tag" for a call.
std::string Parameters(const FMethod& Method)
{
	return JoinWith<FParameter>(
		", ", Method.Parameters, [](const FParameter& Parameter) { return Parameter.Type + " " + Parameter.Name; });
}

std::string Arguments(const FMethod& Method)
{
	return JoinWith<FParameter>(", ", Method.Parameters, [](const FParameter& Parameter) { return Parameter.Name; });
}

std::string Qualifier(const FMethod& Method)
{
	return Method.bConst ? " const" : "";
}

// Swaps the prefix, so IDoor gives UDoor, the half that is registered.
std::string InterfaceClass(const FClass& Class)
{
	return "U" + Class.Name.substr(1);
}

std::string ExecuteParameters(const FMethod& Method)
{
	return "const UObject* Object" + (Method.Parameters.empty() ? "" : ", " + Parameters(Method));
}

/** The functions that go with a remote call or an event. Those the class declares itself are left to it. */
std::vector<std::string> Companions(const FClass& Class, const FMethod& Method)
{
	std::vector<std::string> Result;
	// An interface's classes needn't implement its events, so there they have a body.
	const std::string End = Class.Kind == EClassKind::NativeInterface ? " { return " + Method.Result + "(); }" : ";";
	// The generated line is left out if the class declares the function by hand, as a second
	// declaration in the same class wouldn't compile.
	if (Method.HasImplementation() && !Class.Declared.count(Method.Name + "_Implementation"))
		Result.push_back("virtual " + Method.Result + " " + Method.Name + "_Implementation(" + Parameters(Method) + ")"
			+ Qualifier(Method) + End);
	if (Method.Specifiers.Has("WithValidation") && !Class.Declared.count(Method.Name + "_Validate"))
		Result.push_back("virtual bool " + Method.Name + "_Validate(" + Parameters(Method) + ");");
	// Static and with the object as a parameter, so an event can be called on an object whatever
	// its native type.
	if (Class.Kind == EClassKind::NativeInterface && Method.IsEvent())
		Result.push_back(
			"static " + Method.Result + " Execute_" + Method.Name + "(" + ExecuteParameters(Method) + ");");
	return Result;
}

std::vector<std::string> BodyLines(const FClass& Class)
{
	std::vector<std::string> Lines{"public:"};
	// The source refers to T::Super in the registration, so this alias is needed there as well as
	// in handwritten code.
	if (!Class.Super.empty())
		Lines.push_back("using Super = " + Class.Super + ";");
	Lines.push_back("using ThisClass = " + Class.Name + ";");
	if (Class.Kind == EClassKind::NativeInterface)
		Lines.push_back("using UClassType = " + InterfaceClass(Class) + ";");
	else if (Class.Kind == EClassKind::Struct)
		Lines.push_back("static UScriptStruct* StaticStruct();");
	else
		Lines.push_back("static UClass* StaticClass();");
	for (const FMethod& Method : Class.Methods)
		for (const std::string& Line : Companions(Class, Method))
			Lines.push_back(Line);
	// The reflection takes offsets and addresses of members, which may be private.
	Lines.push_back("template <typename> friend struct TReflection;");
	// The lines above have switched to public. A class goes back to private, its default, so what
	// follows the macro keeps the access it would have without it.
	if (!Class.bOpenByDefault)
		Lines.push_back("private:");
	return Lines;
}

// Out collects the text of one source file, so each unit needs a writer of its own.
class FSourceWriter
{
public:
	explicit FSourceWriter(const std::string& Module) : ModuleName(Literal(Module)) {}

	std::string Write(const std::vector<const FHeader*>& Headers)
	{
		Out << "#include \"CoreMinimal.h\"\n#include \"Object/Reflection.h\"\n";
		for (const FHeader* Header : Headers)
			Out << "#include \"" << Header->Path << "\"\n";
		// Only a unit with something replicated or remote depends on the network header.
		if (std::any_of(Headers.begin(), Headers.end(), [](const FHeader* Header) { return Header->IsShared(); }))
			Out << "#include \"Net/NetClass.h\"\n";
		for (const FHeader* Header : Headers)
		{
			for (const FEnum& Enum : Header->Enums)
				WriteEnum(Enum);
			for (const FClass& Class : Header->Classes)
				WriteClass(Class);
		}
		// Comes after the specialisations of TReflection, since C++ wants a specialisation
		// declared before its first use.
		WriteTypes(Headers);
		return Out.str();
	}

private:
	void WriteEnum(const FEnum& Enum)
	{
		// The UEnum is a static inside Get, so it is made once, on the first call.
		Out << "\ntemplate <>\nstruct TReflection<" << Enum.Type << ">\n{\n\tstatic UObject* Get()\n\t{\n"
			<< "\t\tstatic UEnum* const Enum = NewEnum(" << ModuleName << ", " << Literal(Enum.Name) << ", {\n";
		for (const FEnumerator& Enumerator : Enum.Enumerators)
		{
			// The cast is needed because a scoped enum doesn't turn into a number by itself. The
			// type is written before each name, which works for plain and scoped enums and for
			// those in a namespace.
			Out << "\t\t\t{" << Literal(Enumerator.Name) << ", static_cast<int64>(" << Enum.Type
				<< "::" << Enumerator.Name << ")";
			if (const std::string* DisplayName = Enumerator.Specifiers.Find("DisplayName"))
				Out << ", " << Literal(*DisplayName);
			Out << "},\n";
		}
		Out << "\t\t});\n\t\treturn Enum;\n\t}\n};\n";
	}

	void WriteClass(const FClass& Class)
	{
		// The native half has no reflection of its own, as its U half is registered instead. Only
		// the bodies of its events are written.
		if (Class.Kind == EClassKind::NativeInterface)
		{
			for (const FMethod& Method : Class.Methods)
				if (Method.IsEvent())
					WriteInterfaceEvent(Class, Method);
			return;
		}

		const bool bStruct = Class.Kind == EClassKind::Struct;
		Out << "\ntemplate <>\nstruct TReflection<" << Class.Name << ">\n{\n\tusing T = " << Class.Name << ";\n\n"
			<< "\tstatic void Describe(" << (bStruct ? "UScriptStruct" : "UClass") << "& Type)\n\t{\n";
		for (const FMember& Member : Class.Members)
			WriteMember(Member);
		for (const FMethod& Method : Class.Methods)
			WriteMethod(Class, Method);
		// Bases behind the first one count as interfaces, whichever they are.
		for (const std::string& Base : Class.OtherBases)
			Out << "\t\tAddInterface<T, " << Base << ">(Type);\n";
		Out << "\t}\n\n";
		bStruct ? WriteStructRegistration(Class) : WriteClassRegistration(Class);
		Out << "\n\tstatic UObject* Get() { return Registration.Get(); }\n};\n\n"
			<< (bStruct ? "UScriptStruct* " : "UClass* ") << Class.Name
			<< (bStruct ? "::StaticStruct()" : "::StaticClass()") << "\n{\n\treturn TReflection<" << Class.Name
			<< ">::Registration.Get();\n}\n";

		// Only remote calls and events get a body here; other functions are defined by hand.
		for (const FMethod& Method : Class.Methods)
			if (Method.HasGeneratedBody())
				WriteBody(Class, Method);
	}

	void WriteClassRegistration(const FClass& Class)
	{
		const std::string* Config = Class.Specifiers.Find("config");
		std::string Flags = Class.Specifiers.Has("Abstract") ? "CLASS_Abstract" : "CLASS_None";
		// Replaces CLASS_Abstract too, so an interface has this one flag.
		if (Class.Kind == EClassKind::Interface)
			Flags = "CLASS_Interface";
		// An abstract class can't be made with new, so it registers nullptr instead of Construct.
		// The address of Construct<T> still stands in that expression and the function must
		// compile, hence the if constexpr inside it. The registration is constinit and holds the
		// address of the parent's StaticClass rather than its result, so it doesn't depend on the
		// order in which static objects are set up.
		Out << "\ttemplate <typename U>\n\tstatic void Construct(void* Memory)\n\t{\n"
			<< "\t\tif constexpr (!std::is_abstract_v<U>)\n\t\t\tnew (Memory) U;\n\t}\n\n"
			<< "\tinline static constinit FClassRegistration Registration{" << ModuleName << ", " << Literal(Class.Name)
			<< ", " << (Config ? Literal(*Config) : "nullptr") << ", " << Flags << ", "
			<< (Class.Super.empty() ? "nullptr" : "&T::Super::StaticClass")
			<< ", &Describe, std::is_abstract_v<T> ? nullptr : &Construct<T>, sizeof(T)};\n";
	}

	void WriteStructRegistration(const FClass& Class)
	{
		Out << "\tinline static constinit FStructRegistration Registration{" << ModuleName << ", "
			<< Literal(Class.Name) << ", " << (Class.Super.empty() ? "nullptr" : "&T::Super::StaticStruct")
			<< ", &Describe, &ValueOperations<T>};\n";
	}

	void WriteMember(const FMember& Member)
	{
		std::string Flags = "CPF_None";
		// Each word doubles as the end of its flag's name: Config and Transient together give
		// "CPF_None | CPF_Config | CPF_Transient".
		for (const char* Flag : {"Config", "GlobalConfig", "Transient"})
			if (Member.Specifiers.Has(Flag))
				Flags += std::string(" | CPF_") + Flag;

		// offsetof doesn't work on a bit field, so a function that sets the bit is written in
		// place of an offset.
		if (Member.bBitField)
			Out << "\t\tAddBitField<T>(Type, " << Literal(Member.Name) << ", [](T& Object) { Object." << Member.Name
				<< " = 1; }, " << Flags;
		else
			Out << "\t\tAddProperty<decltype(T::" << Member.Name << ")>(Type, " << Literal(Member.Name)
				<< ", offsetof(T, " << Member.Name << "), " << Flags;
		if (!Member.Specifiers.Meta.empty())
			Out << ", {"
				<< JoinWith<FSpecifiers::FPair>(", ", Member.Specifiers.Meta,
					   [](const FSpecifiers::FPair& Pair)
					   { return "{" + Literal(Pair.first) + ", " + Literal(Pair.second) + "}"; })
				<< "}";
		Out << ");\n";
		if (!Member.IsReplicated())
			return;
		const std::string* Notify = Member.Specifiers.Find("ReplicatedUsing");
		// A member Health with ReplicatedUsing = OnRep_Health gives AddReplicated(Type,
		// TEXT("Health"), TEXT("OnRep_Health")). With plain Replicated the last argument is left
		// out.
		Out << "\t\tAddReplicated(Type, " << Literal(Member.Name) << (Notify ? ", " + Literal(*Notify) : "") << ");\n";
	}

	// The order matters: BlueprintAuthorityOnly wins over the direction that stands beside it.
	// Server is what remains, so this is to be asked for remote methods only.
	static const char* RemoteKind(const FMethod& Method)
	{
		if (Method.Specifiers.Has("BlueprintAuthorityOnly"))
			return "ERemoteCall::Host";
		if (Method.Specifiers.Has("NetMulticast"))
			return "ERemoteCall::Multicast";
		return Method.Specifiers.Has("Client") ? "ERemoteCall::Client" : "ERemoteCall::Server";
	}

	void WriteMethod(const FClass& Class, const FMethod& Method)
	{
		std::string Pointer = "&T::" + Method.Name;
		// The address of an overloaded name is ambiguous until a cast picks one. A const Open(int)
		// gives static_cast<void (T::*)(int) const>(&T::Open), and a static function takes a plain
		// "*" instead.
		if (Class.Declared.count(Method.Name) > 1)
			Pointer = "static_cast<" + Method.Result + " (" + (Method.bStatic ? "*" : "T::*") + ")("
				+ JoinWith<FParameter>(
					", ", Method.Parameters, [](const FParameter& Parameter) { return Parameter.Type; })
				+ ")" + Qualifier(Method) + ">(" + Pointer + ")";
		std::string Flags = "FUNC_None";
		if (Method.Specifiers.Has("Exec"))
			Flags += " | FUNC_Exec";
		if (Method.IsEvent())
			Flags += " | FUNC_Event";
		Out << "\t\tAddFunction<" << Pointer << ">(Type, " << Literal(Method.Name) << ", " << Flags << ", {"
			<< JoinWith<FParameter>(
				   ", ", Method.Parameters, [](const FParameter& Parameter) { return Literal(Parameter.Name); })
			<< "});\n";
		if (Method.IsRemote())
			Out << "\t\tAddRemoteCall(Type, " << Literal(Method.Name) << ", " << RemoteKind(Method) << ", "
				<< (Method.Specifiers.Has("Reliable") ? "true" : "false") << ");\n";
	}

	// The written body runs in a fixed order: an event defined in content answers first, then a
	// remote call is sent, then the arguments are validated, and the _Implementation comes last.
	// Each step before the last may return early.
	void WriteBody(const FClass& Class, const FMethod& Method)
	{
		Out << "\n"
			<< Method.Result << " " << Class.Name << "::" << Method.Name << "(" << Parameters(Method) << ")"
			<< Qualifier(Method) << "\n{\n";
		if (Method.IsEvent())
			WriteContentCall(Method, "this");
		// The body goes on only where Send returns true, so neither the validation nor the
		// _Implementation runs after a false.
		if (Method.IsRemote())
			Out << "\tif (!FRemoteCalls::Send(this, " << Literal(Method.Name) << (Method.Parameters.empty() ? "" : ", ")
				<< Arguments(Method) << "))\n\t\treturn;\n";
		if (Method.Specifiers.Has("WithValidation"))
			Out << "\tif (!" << Method.Name << "_Validate(" << Arguments(Method) << "))\n\t\treturn;\n";
		// "return" is written for void as well: C++ allows returning a void call, and "return
		// void();" for an event without an _Implementation.
		if (Method.HasImplementation())
			Out << "\treturn " << Method.Name << "_Implementation(" << Arguments(Method) << ");\n}\n";
		else
			Out << "\treturn " << Method.Result << "();\n}\n";
	}

	// Writes no closing brace and no final return. If no event is found, control falls through to
	// whatever the caller writes next.
	void WriteContentCall(const FMethod& Method, const char* Object)
	{
		Out << "\tstatic const FName EventName(" << Literal(Method.Name) << ");\n"
			<< "\tif (const UFunction* Event = FindContentEvent(" << Object << ", EventName))\n"
			<< "\t\treturn Event->Call<" << Method.Result << ">(" << Object << (Method.Parameters.empty() ? "" : ", ")
			<< Arguments(Method) << ");\n";
	}

	// Writes two functions. The member hands its own object to the static Execute_ function, which
	// asks the content first, then the native _Implementation, and gives a default value if
	// neither is there.
	void WriteInterfaceEvent(const FClass& Class, const FMethod& Method)
	{
		const std::string Separator = Method.Parameters.empty() ? "" : ", ";
		// The interface isn't a UObject itself, so the object behind it is found by dynamic_cast.
		Out << "\n"
			<< Method.Result << " " << Class.Name << "::" << Method.Name << "(" << Parameters(Method) << ")"
			<< Qualifier(Method) << "\n{\n\treturn Execute_" << Method.Name << "(dynamic_cast<const UObject*>(this)"
			<< Separator << Arguments(Method) << ");\n}\n";
		Out << "\n"
			<< Method.Result << " " << Class.Name << "::Execute_" << Method.Name << "(" << ExecuteParameters(Method)
			<< ")\n{\n";
		WriteContentCall(Method, "Object");
		// An event without an _Implementation has nothing native to call, so the cast is left out.
		// Object is const for the caller's sake, and the const is taken off to reach the native
		// function.
		if (Method.HasImplementation())
			Out << "\tif (" << Class.Name << "* Native = Cast<" << Class.Name << ">(const_cast<UObject*>(Object)))\n"
				<< "\t\treturn Native->" << Method.Name << "_Implementation(" << Arguments(Method) << ");\n";
		Out << "\treturn " << Method.Result << "();\n}\n";
	}

	void WriteTypes(const std::vector<const FHeader*>& Headers)
	{
		// A static object, so its constructor gets the list when the program starts.
		Out << "\nstatic const FReflectedModule Types({\n";
		for (const FHeader* Header : Headers)
		{
			for (const FEnum& Enum : Header->Enums)
				Out << "\tReflectedType<" << Enum.Type << ">(" << Literal(Enum.Name) << "),\n";
			for (const FClass& Class : Header->Classes)
				if (Class.Kind != EClassKind::NativeInterface)
					Out << "\tReflectedType<" << Class.Name << ">(" << Literal(Class.Name) << "),\n";
		}
		Out << "});\n";
	}

	std::string ModuleName;
	std::ostringstream Out;
};

}

std::string WriteGeneratedHeader(const std::string& Module, const FHeader& Header)
{
	const std::string FileId = Module + "_" + Header.Stem;
	std::ostringstream Out;
	// A source file may include several generated headers. Each takes the id over from the one
	// before, so the last one included counts.
	Out << "#pragma once\n\n#undef CURRENT_FILE_ID\n#define CURRENT_FILE_ID " << FileId << "\n";
	for (const FClass& Class : Header.Classes)
	{
		Out << "\n#define " << FileId << "_" << Class.BodyLine << "_GENERATED_BODY";
		// The backslash is written before each line and not after it, so the last one doesn't pull
		// the following text into the macro.
		for (const std::string& Line : BodyLines(Class))
			Out << " \\\n\t" << Line;
		Out << "\n";
	}
	return Out.str();
}

std::string WriteGeneratedSource(const std::string& Module, const std::vector<const FHeader*>& Headers)
{
	return FSourceWriter(Module).Write(Headers);
}
