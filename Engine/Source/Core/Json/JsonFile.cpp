#include "Core/Json/JsonFile.h"

#include "Core/Json/JsonReader.h"
#include "Core/Log.h"

#include <fstream>
#include <iterator>

DEFINE_LOG_CATEGORY_STATIC(LogJson, Log, All);

TSharedPtr<FJsonObject> LoadJsonFile(const FString& File)
{
	std::ifstream Stream(File.ToUtf8(), std::ios::binary);
	FJsonReader Reader(std::string(std::istreambuf_iterator<char>(Stream), {}));
	const TSharedPtr<FJsonValue> Value = Stream ? Reader.Read() : nullptr;
	const TSharedPtr<FJsonObject>* Object;
	if (Value && Value->TryGetObject(Object))
		return *Object;
	PG_LOG(LogJson, Error, TEXT("%s: %s"), *File,
		!Stream		? TEXT("can't be read")
			: Value ? TEXT("must hold an object")
					: *Reader.GetErrorMessage());
	return nullptr;
}
