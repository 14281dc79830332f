/** The persons who like something, after one of them has tapped; however often each was listed. */
export function withLike(likes: readonly number[], person: number, isLiked: boolean): number[] {
  const others = likes.filter((id) => id !== person);
  return isLiked ? [...others, person] : others;
}
