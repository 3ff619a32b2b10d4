/** How a social screen asks the product server; `method` is GET when it is left out. */
export interface SocialOptions<Method extends string = string> {
  method?: Method;
  body?: unknown;
}
