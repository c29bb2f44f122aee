/*
 * Loads and saves files that hold one JSON object, passing the text on as UTF-8 between the file
 * helper and the JSON reader or writer.
 */
#include "Core/Json/JsonFile.h"

#include "Core/Json/JsonSerializer.h"
#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogJson, Log, All);

TSharedPtr<FJsonObject> LoadJsonFile(const FString& File)
{
	std::string Utf8;
	const bool bRead = FFileHelper::LoadFileToUtf8(Utf8, *File);
	FJsonReader Reader(MoveTemp(Utf8));
	const TSharedPtr<FJsonValue> Value = bRead ? Reader.Read() : nullptr;
	const TSharedPtr<FJsonObject>* Object;
	if (Value && Value->TryGetObject(Object))
		return *Object;
	// The reader has a message only when it got a text and refused it, so the two other cases are
	// told apart first.
	const TCHAR* Reason = !bRead ? TEXT("can't be read")
		: Value					 ? TEXT("must hold an object")
								 : *Reader.GetErrorMessage();
	PG_LOG(LogJson, Error, TEXT("%s: %s"), *File, Reason);
	return nullptr;
}

bool SaveJsonFile(const FString& File, const TSharedPtr<FJsonObject>& Object, EFileSafety Safety)
{
	const TSharedRef<TJsonWriter<>> Writer = TJsonWriterFactory<>::Create(nullptr);
	// A null object makes `Serialize` answer false, and then the file isn't touched.
	return FJsonSerializer::Serialize(Object, Writer) && FFileHelper::SaveUtf8ToFile(Writer->GetUtf8(), *File, Safety);
}
