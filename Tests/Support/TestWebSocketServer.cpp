#include "Support/TestWebSocketServer.h"

#include "Core/Base64.h"
#include "Core/Crypto/Digest.h"

#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

FTestCertificate::FTestCertificate() : Context(SSL_CTX_new(TLS_server_method()))
{
	EVP_PKEY* Key = EVP_EC_gen("P-256");
	X509* Certificate = X509_new();
	X509_set_version(Certificate, 2);
	ASN1_INTEGER_set(X509_get_serialNumber(Certificate), 1);
	X509_gmtime_adj(X509_getm_notBefore(Certificate), -3600);
	X509_gmtime_adj(X509_getm_notAfter(Certificate), 3600);
	X509_set_pubkey(Certificate, Key);
	X509_NAME* Name = X509_get_subject_name(Certificate);
	X509_NAME_add_entry_by_txt(
		Name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
	X509_set_issuer_name(Certificate, Name);
	for (const auto& [Kind, Value] :
		{std::pair(NID_subject_alt_name, "DNS:localhost"), std::pair(NID_basic_constraints, "critical,CA:TRUE")})
	{
		X509_EXTENSION* Extension = X509V3_EXT_conf_nid(nullptr, nullptr, Kind, Value);
		X509_add_ext(Certificate, Extension, -1);
		X509_EXTENSION_free(Extension);
	}
	X509_sign(Certificate, Key, EVP_sha256());
	verify(SSL_CTX_use_certificate(Context, Certificate) == 1 && SSL_CTX_use_PrivateKey(Context, Key) == 1);

	BIO* Memory = BIO_new(BIO_s_mem());
	PEM_write_bio_X509(Memory, Certificate);
	char* Text = nullptr;
	const long Length = BIO_get_mem_data(Memory, &Text);
	Pem.assign(Text, static_cast<size_t>(Length));
	BIO_free(Memory);
	X509_free(Certificate);
	EVP_PKEY_free(Key);
}

FTestCertificate::~FTestCertificate()
{
	SSL_CTX_free(Context);
}

FTestWebSocketServer::FTestWebSocketServer(FHandler InHandler, const FTestCertificate* InCertificate)
	: Handler(MoveTemp(InHandler)), Certificate(InCertificate), Thread([this] { Run(); })
{
}

FTestWebSocketServer::~FTestWebSocketServer()
{
	bStopping = true;
	Listener.Stop();
	shutdown(Current, SHUT_RDWR);
	Thread.join();
}

void FTestWebSocketServer::Cut()
{
	shutdown(Current, SHUT_RDWR);
}

void FTestWebSocketServer::Run()
{
	for (int Socket; (Socket = Listener.Accept()) >= 0;)
	{
		Current = Socket;
		if (bStopping)
			shutdown(Socket, SHUT_RDWR);
		FPeer Peer;
		Peer.Socket = Socket;
		if (Certificate)
		{
			Peer.Tls = SSL_new(Certificate->Context);
			SSL_set_fd(Peer.Tls, Socket);
			SSL_clear_mode(Peer.Tls, SSL_MODE_AUTO_RETRY);
		}
		if (!Peer.Tls || SSL_accept(Peer.Tls) == 1)
			Handler(Peer);
		SSL_free(Peer.Tls);
		Current = -1;
		close(Socket);
	}
}

bool FTestWebSocketServer::FPeer::ReadMore()
{
	char Piece[16384];
	const auto Got = Tls ? ReadTls(Piece, sizeof(Piece)) : recv(Socket, Piece, sizeof(Piece), 0);
	if (Got > 0)
		Unread.append(Piece, static_cast<size_t>(Got));
	return Got > 0;
}

int FTestWebSocketServer::FPeer::ReadTls(char* Piece, int Size)
{
	// Whatever comes is there before the lock is taken, so nobody has to wait for it.
	for (pollfd Waiting{Socket, POLLIN, 0};; poll(&Waiting, 1, -1))
	{
		std::lock_guard Guard(Lock);
		if (SSL_pending(Tls) == 0 && poll(&Waiting, 1, 0) == 0)
			continue;
		const int Got = SSL_read(Tls, Piece, Size);
		if (Got > 0 || SSL_get_error(Tls, Got) != SSL_ERROR_WANT_READ)
			return Got;
	}
}

bool FTestWebSocketServer::FPeer::Need(size_t Bytes)
{
	while (Unread.size() < Bytes)
	{
		if (!ReadMore())
			return false;
	}
	return true;
}

bool FTestWebSocketServer::FPeer::ReadHead()
{
	size_t End;
	while ((End = Unread.find("\r\n\r\n")) == std::string::npos)
	{
		if (!ReadMore())
			return false;
	}
	Head = Unread.substr(0, End + 2);
	Unread.erase(0, End + 4);
	return true;
}

bool FTestWebSocketServer::FPeer::Accept(const std::string& Headers)
{
	if (!ReadHead())
		return false;
	const std::string Name = "Sec-WebSocket-Key: ";
	const size_t Start = Head.find(Name) + Name.size();
	const std::string Key =
		Head.substr(Start, Head.find("\r\n", Start) - Start) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
	TArray<uint8> Digest;
	Digest.SetNum(FSHA1::DigestSize);
	FSHA1::HashBuffer(Key.data(), Key.size(), Digest.GetData());
	SendBytes("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: "
		+ FBase64::Encode(Digest).ToUtf8() + "\r\n" + Headers + "\r\n");
	return true;
}

bool FTestWebSocketServer::FPeer::Receive(FFrame& OutFrame)
{
	const auto Byte = [this](size_t Index) { return static_cast<uint8>(Unread[Index]); };
	if (!Need(2))
		return false;
	size_t Length = Byte(1) & 0x7F;
	const size_t LengthBytes = Length == 127 ? 8 : Length == 126 ? 2 : 0;
	const size_t Start = 2 + LengthBytes + 4;
	if (!Need(Start))
		return false;
	for (size_t Index = 0; Index < LengthBytes; ++Index)
		Length = (Index == 0 ? 0 : Length << 8) | Byte(2 + Index);
	if (!Need(Start + Length))
		return false;

	OutFrame.Opcode = Byte(0) & 0x0F;
	OutFrame.Data = Unread.substr(Start, Length);
	for (size_t Index = 0; Index < Length; ++Index)
		OutFrame.Data[Index] ^= Unread[Start - 4 + Index % 4];
	Unread.erase(0, Start + Length);
	return true;
}

void FTestWebSocketServer::FPeer::Send(EOpcode Opcode, std::string_view Data, bool bFinal)
{
	SendBytes(MakeFrame(Opcode, Data, bFinal));
}

void FTestWebSocketServer::FPeer::SendBytes(std::string_view Bytes)
{
	std::lock_guard Guard(Lock);
	while (!Bytes.empty())
	{
		const auto Sent = Tls ? SSL_write(Tls, Bytes.data(), static_cast<int>(Bytes.size()))
							  : send(Socket, Bytes.data(), Bytes.size(), MSG_NOSIGNAL);
		if (Sent <= 0)
			return;
		Bytes.remove_prefix(static_cast<size_t>(Sent));
	}
}

std::string FTestWebSocketServer::FPeer::MakeFrame(EOpcode Opcode, std::string_view Data, bool bFinal)
{
	std::string Frame(1, static_cast<char>(Opcode | (bFinal ? 0x80 : 0)));
	const int LengthBytes = Data.size() > 0xFFFF ? 8 : Data.size() > 125 ? 2 : 0;
	Frame += static_cast<char>(LengthBytes == 8 ? 127 : LengthBytes == 2 ? 126 : Data.size());
	for (int Index = LengthBytes - 1; Index >= 0; --Index)
		Frame += static_cast<char>(Data.size() >> (8 * Index) & 0xFF);
	return Frame.append(Data);
}
