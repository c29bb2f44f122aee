/*
 * Joins reader and writer to the value types. The object and array forms of `Deserialize` build on
 * the one for values and add a check of the kind; `Serialize` writes a whole tree and reports
 * whether the text is complete.
 */
#include "Core/Json/JsonSerializer.h"

bool FJsonSerializer::Deserialize(const TSharedRef<FJsonReader>& Reader, TSharedPtr<FJsonValue>& OutValue)
{
	const TSharedPtr<FJsonValue> Value = Reader->Read();
	// A text that is just `null` succeeds, too: it gives a null value, not a null pointer.
	if (Value)
		OutValue = Value;
	return Value.IsValid();
}

bool FJsonSerializer::Deserialize(const TSharedRef<FJsonReader>& Reader, TSharedPtr<FJsonObject>& OutObject)
{
	TSharedPtr<FJsonValue> Value;
	const TSharedPtr<FJsonObject>* Object;
	if (!Deserialize(Reader, Value) || !Value->TryGetObject(Object))
		return false;
	// Object points into Value, which ends with this call, so the pointer is copied out.
	OutObject = *Object;
	return true;
}

bool FJsonSerializer::Deserialize(const TSharedRef<FJsonReader>& Reader, FJsonValue::FArray& OutArray)
{
	TSharedPtr<FJsonValue> Value;
	const FJsonValue::FArray* Array;
	if (!Deserialize(Reader, Value) || !Value->TryGetArray(Array))
		return false;
	OutArray = *Array;
	return true;
}

bool FJsonSerializer::Serialize(const TSharedPtr<FJsonObject>& Object, const TSharedRef<FJsonWriter>& Writer)
{
	if (!Object)
		return false;
	Writer->WriteValue(Object);
	// False when the writer still has something open around this object.
	return Writer->Close();
}

bool FJsonSerializer::Serialize(const FJsonValue::FArray& Array, const TSharedRef<FJsonWriter>& Writer)
{
	Writer->WriteValue(TSharedPtr<FJsonValue>(MakeShared<FJsonValueArray>(Array)));
	return Writer->Close();
}
