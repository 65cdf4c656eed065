using System.Net;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Tidecall.Testing;

/// <summary>A root and an issuer that exist only in this process, and server certificates, honest and not.</summary>
public static class TestCertificates
{
    private static readonly DateTimeOffset From = DateTimeOffset.UtcNow.AddDays(-1);
    private static readonly DateTimeOffset Until = From.AddDays(30);

    public static X509Certificate2 Root { get; } = Authority("CN=Test root", NewKey()).CreateSelfSigned(From, Until);

    public static X509Certificate2 Issuer { get; } = NewIssuer();

    /// <summary>Good for whoever trusts <see cref="Root"/>. The issuer is sent along.</summary>
    public static SslStreamCertificateContext For(string host = ScriptedServer.Host) => Server(host, Issuer.GetECDsaPrivateKey()!);

    /// <summary>Names the genuine issuer and sends it along, but was signed with somebody else's key.</summary>
    public static SslStreamCertificateContext Forged(string host = ScriptedServer.Host) => Server(host, NewKey());

    private static ECDsa NewKey() => ECDsa.Create(ECCurve.NamedCurves.nistP256);

    private static byte[] NewSerial() => RandomNumberGenerator.GetBytes(8);

    private static CertificateRequest Authority(string name, ECDsa key) => new(name, key, HashAlgorithmName.SHA256)
    {
        CertificateExtensions = { X509BasicConstraintsExtension.CreateForCertificateAuthority() },
    };

    private static X509Certificate2 NewIssuer()
    {
        var key = NewKey();
        return Authority("CN=Test issuer", key).Create(Root, From, Until, NewSerial()).CopyWithPrivateKey(key);
    }

    private static SslStreamCertificateContext Server(string host, ECDsa signingKey)
    {
        var names = new SubjectAlternativeNameBuilder();
        if (IPAddress.TryParse(host, out var address))
            names.AddIpAddress(address);
        else
            names.AddDnsName(host);

        var key = NewKey();
        var request = new CertificateRequest($"CN={host}", key, HashAlgorithmName.SHA256) { CertificateExtensions = { names.Build() } };
        var certificate = request.Create(Issuer.SubjectName, X509SignatureGenerator.CreateForECDsa(signingKey), From, Until, NewSerial());
        // Some systems do TLS only with keys that came from a key container.
        var withKey = X509CertificateLoader.LoadPkcs12(certificate.CopyWithPrivateKey(key).Export(X509ContentType.Pkcs12), null);
        return SslStreamCertificateContext.Create(withKey, [X509CertificateLoader.LoadCertificate(Issuer.RawData)], offline: true);
    }
}
