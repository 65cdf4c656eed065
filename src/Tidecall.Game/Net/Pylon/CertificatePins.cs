using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Tidecall.Game.Net;

/// <summary>Accepts a server by the SHA-256 digest of a bare public key (without its algorithm identifier), trusted or not.</summary>
public sealed class CertificatePins
{
    private const X509ChainStatusFlags Forged =
        X509ChainStatusFlags.NotSignatureValid | X509ChainStatusFlags.InvalidBasicConstraints | X509ChainStatusFlags.NotValidForUsage;

    private readonly byte[][] pins;

    public CertificatePins(IEnumerable<byte[]> pins)
    {
        this.pins = [.. pins];
        if (this.pins.Any(pin => pin.Length != SHA256.HashSizeInBytes))
            throw new ArgumentException("invalid certificate pin size");
    }

    public static byte[] Digest(X509Certificate certificate) => SHA256.HashData(certificate.GetPublicKey());

    public bool Accepts(X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors)
    {
        if (certificate is null)
            return false;
        if (IsPinned(certificate))
            return true;
        if (chain is null || errors.HasFlag(SslPolicyErrors.RemoteCertificateNameMismatch))
            return false;

        // Anybody can send the pinned issuer along: it vouches only for this host's certificate, and only if it really signed it.
        var elements = chain.ChainElements;
        for (var i = 1; i < elements.Count; i++)
        {
            if (HasAny(elements[i - 1], Forged) || HasAny(elements[i], X509ChainStatusFlags.InvalidBasicConstraints))
                return false;
            if (IsPinned(elements[i].Certificate))
                return true;
        }

        return false;
    }

    private static bool HasAny(X509ChainElement element, X509ChainStatusFlags faults) =>
        element.ChainElementStatus.Any(status => (status.Status & faults) != 0);

    private bool IsPinned(X509Certificate certificate)
    {
        var digest = Digest(certificate);
        return pins.Any(pin => pin.AsSpan().SequenceEqual(digest));
    }
}
