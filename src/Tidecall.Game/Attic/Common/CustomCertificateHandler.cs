using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Tidecall.Game.Attic;

/// <summary>
/// For <see cref="Http.AcceptCertificate"/>: accepts only servers with a pinned public key, given as the upper-case
/// hexadecimal text of its DER form. The keys are the deployment's; with none, every server is refused.
/// </summary>
public sealed class CustomCertificateHandler(params IReadOnlyList<string> pinnedKeys)
{
    public bool ValidateCertificate(byte[] certificateData)
    {
        try
        {
            using var certificate = X509CertificateLoader.LoadCertificate(certificateData);
            return pinnedKeys.Contains(certificate.GetPublicKeyString());
        }
        catch (CryptographicException)
        {
            return false;
        }
    }
}
