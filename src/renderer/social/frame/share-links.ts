import {
  FACEBOOK_SHARE,
  MESSENGER_HOME,
  SMS_SHARE,
  WHATSAPP_SHARE,
} from '../../../common/social/outside';

/** The pages where a player shares a link; each leaves the last press to the player. */
export function shareUrls(link: string, text: string, phone = false) {
  const address = encodeURIComponent(link);
  const message = encodeURIComponent(`${text} ${link}`);
  return {
    facebook: FACEBOOK_SHARE + address,
    x: `https://x.com/intent/post?text=${encodeURIComponent(text)}&url=${address}`,
    whatsapp: WHATSAPP_SHARE + message,
    sms: SMS_SHARE + message,
    messenger: phone ? `fb-messenger://share/?link=${address}` : MESSENGER_HOME,
  };
}
