using System.Security.Cryptography;

namespace LanternDrift.Client;

/// <summary>
/// A patch as it travels: a mark, the format's number, the client it was built against, an assembly, and a signature
/// over all of that (ECDSA P-256 with SHA-256).
/// </summary>
public sealed record PatchFile(string ClientVersion, Guid ModuleId, byte[] Payload)
{
    private const byte Format = 1;
    private const int SignatureLength = 64;
    private const int GuidLength = 16;

    private static ReadOnlySpan<byte> Mark => "LDPATCH"u8;

    public static PatchFile ForThisClient(byte[] payload) =>
        new(VersionManager.VersionText, typeof(PatchFile).Module.ModuleVersionId, payload);

    /// <summary>Nothing behind the mark is looked at before the signature has been found good.</summary>
    /// <exception cref="InvalidDataException">It is no patch, or not one of the key's owner.</exception>
    public static PatchFile Open(byte[] file, ECDsa publicKey)
    {
        var signedLength = file.Length - SignatureLength;
        if (signedLength <= Mark.Length || !file.AsSpan().StartsWith(Mark)) throw new InvalidDataException("it is no patch file");
        if (!publicKey.VerifyData(file.AsSpan(..signedLength), file.AsSpan(signedLength..), HashAlgorithmName.SHA256))
            throw new InvalidDataException("its signature is wrong");

        using var reader = new BinaryReader(new MemoryStream(file[Mark.Length..signedLength]));
        if (reader.ReadByte() != Format) throw new InvalidDataException("its format is unknown");
        return new PatchFile(reader.ReadString(), new Guid(reader.ReadBytes(GuidLength)), reader.ReadBytes(signedLength));
    }

    public byte[] Sign(ECDsa privateKey)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(Mark);
        writer.Write(Format);
        writer.Write(ClientVersion);
        writer.Write(ModuleId.ToByteArray());
        writer.Write(Payload);
        writer.Write(privateKey.SignData(bytes.ToArray(), HashAlgorithmName.SHA256));
        return bytes.ToArray();
    }
}
