# cmake -DFROM=FILE -DSCENERY=FILE -DTO=FILE -P: puts the shared parts under the `parts:` of a picture file.
file(READ ${FROM} text)
file(READ ${SCENERY} scenery)
string(REPLACE "\nparts:\n" "\nparts:\n${scenery}" text "\n${text}")
file(WRITE ${TO} "${text}")
