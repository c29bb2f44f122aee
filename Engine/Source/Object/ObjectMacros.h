#pragma once

#include "Core/CoreTypes.h"

class UScriptStruct;

// The header tool reads these; to the compiler they mean nothing.
#define UCLASS(...)
#define USTRUCT(...)
#define UENUM(...)
#define UINTERFACE(...)
#define UPROPERTY(...)
#define UFUNCTION(...)
#define UMETA(...)
#define UPARAM(...)

#define GENERATED_BODY_JOIN(File, Line) File##_##Line##_GENERATED_BODY
#define GENERATED_BODY_OF(File, Line) GENERATED_BODY_JOIN(File, Line)
/** The header tool writes what this means into X.generated.h, for each class by its line. */
#define GENERATED_BODY() GENERATED_BODY_OF(CURRENT_FILE_ID, __LINE__)

/** Written by the header tool for every reflected type. */
template <typename T>
struct TReflection;

/** Its address stands for a type, also for one that is only declared. */
struct FTypeTag
{
	bool bPointer = false;
};

template <typename T>
inline constinit FTypeTag TypeTag{std::is_pointer_v<T> || std::is_null_pointer_v<T>};

enum EObjectFlags : uint32
{
	RF_NoFlags = 0,
	RF_Public = 1 << 0,
	RF_Standalone = 1 << 1,
	RF_Transient = 1 << 2,
	RF_Transactional = 1 << 3,
	RF_ClassDefaultObject = 1 << 4,
	RF_DefaultSubObject = 1 << 5,
	RF_PendingKill = 1 << 6,
	RF_Unreachable = 1 << 7,
	RF_BeginDestroyed = 1 << 8,

	/** Whoever has one of these is as good as gone. */
	RF_Invalid = RF_PendingKill | RF_Unreachable | RF_BeginDestroyed
};

constexpr EObjectFlags operator|(EObjectFlags A, EObjectFlags B)
{
	return static_cast<EObjectFlags>(static_cast<uint32>(A) | static_cast<uint32>(B));
}

enum EClassFlags : uint32
{
	CLASS_None = 0,
	CLASS_Abstract = 1 << 0,
	CLASS_Interface = 1 << 1,
	/** Made from a content file. */
	CLASS_Content = 1 << 2
};

enum EPropertyFlags : uint32
{
	CPF_None = 0,
	CPF_Config = 1 << 0,
	/** Like Config, but children share the value of the class that declares it. */
	CPF_GlobalConfig = 1 << 1,
	CPF_Transient = 1 << 2
};

constexpr EPropertyFlags operator|(EPropertyFlags A, EPropertyFlags B)
{
	return static_cast<EPropertyFlags>(static_cast<uint32>(A) | static_cast<uint32>(B));
}

enum EFunctionFlags : uint32
{
	FUNC_None = 0,
	/** Can be typed into the console. */
	FUNC_Exec = 1 << 0,
	/** Content may implement it. */
	FUNC_Event = 1 << 1,
	FUNC_Static = 1 << 2
};

constexpr EFunctionFlags operator|(EFunctionFlags A, EFunctionFlags B)
{
	return static_cast<EFunctionFlags>(static_cast<uint32>(A) | static_cast<uint32>(B));
}
